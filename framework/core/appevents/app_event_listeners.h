/*
 * Gives each application event a small listener interface of its own, made of a priority getter
 * and a handler. AppEventSubscriber has one Subscribe overload per interface, which finds the
 * matching event, reads the priority and adds the handler there. Getters and handlers are named
 * differently in each interface, so one class can implement several of them without a clash.
 */
#pragma once

#include "framework/core/appevents/app_events.h"

namespace Veltrane {

// A service bound under one of these interfaces is subscribed to that application event. Its priority is read once;
// higher priorities run first.

class IWillGoBackgroundListener {
 public:
  virtual ~IWillGoBackgroundListener() = default;
  virtual int WillGoBackgroundPriority() const = 0;
  virtual void OnWillGoBackground() = 0;
};

class IWasOnBackgroundListener {
 public:
  virtual ~IWasOnBackgroundListener() = default;
  virtual int WasOnBackgroundPriority() const = 0;
  virtual void OnWasOnBackground() = 0;
};

class IGameWasLoadedListener {
 public:
  virtual ~IGameWasLoadedListener() = default;
  virtual int GameWasLoadedPriority() const = 0;
  virtual void OnGameWasLoaded() = 0;
};

class IAfterGameWasLoadedListener {
 public:
  virtual ~IAfterGameWasLoadedListener() = default;
  virtual int AfterGameWasLoadedPriority() const = 0;
  // The returned routine can hold others back: those at priority 0 wait until the routines at 10
  // have ended.
  virtual Engine::Routine AfterGameWasLoaded() = 0;
};

class IMainTutorialFinishedListener {
 public:
  virtual ~IMainTutorialFinishedListener() = default;
  virtual int MainTutorialFinishedPriority() const = 0;
  virtual void OnMainTutorialFinished() = 0;
};

// DefaultRestarter raises this event before it loads scene 0, so the handlers run while the old
// scene is still loaded.
class IGameWillRestartListener {
 public:
  virtual ~IGameWillRestartListener() = default;
  virtual int GameWillRestartPriority() const = 0;
  virtual void OnGameWillRestart() = 0;
};

class IReceivedMemoryWarningListener {
 public:
  virtual ~IReceivedMemoryWarningListener() = default;
  virtual int ReceivedMemoryWarningPriority() const = 0;
  virtual void OnReceivedMemoryWarning() = 0;
};

class IReceivedAppSourceListener {
 public:
  virtual ~IReceivedAppSourceListener() = default;
  // Implementations must override exactly this spelling, which AppEventSubscriber calls too;
  // otherwise the class stays abstract.
  virtual int ReceviedAppSourcePriority() const = 0;
  virtual void OnReceivedAppSource(AppSource appSource) = 0;
};

class IApplicationQuitListener {
 public:
  virtual ~IApplicationQuitListener() = default;
  virtual int ApplicationQuitPriority() const = 0;
  virtual void OnApplicationQuit() = 0;
};

/// Subscribes such services to the application events, for as long as both exist.
class AppEventSubscriber final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<AppEventSubscriber>& type);

  // An object whose class implements several of these interfaces needs one call for each, with the
  // argument converted to that interface; passing the class itself would be ambiguous.
  void Subscribe(IWillGoBackgroundListener& listener);
  void Subscribe(IWasOnBackgroundListener& listener);
  void Subscribe(IGameWasLoadedListener& listener);
  void Subscribe(IAfterGameWasLoadedListener& listener);
  void Subscribe(IMainTutorialFinishedListener& listener);
  void Subscribe(IGameWillRestartListener& listener);
  void Subscribe(IReceivedMemoryWarningListener& listener);
  void Subscribe(IReceivedAppSourceListener& listener);
  void Subscribe(IApplicationQuitListener& listener);

 private:
  IAppEvents* _appEvents = nullptr;
};

}  // namespace Veltrane
