/*
 * Defines how game code sees the attribution kit: its ids, the data it last received and the
 * listeners it notifies. Conversion and attribution listeners come in two forms, raw with the JSON
 * text and typed with the parsed record. Failures reach both forms, but a success reaches the
 * typed one only if the JSON could be read.
 */
#pragma once

#include "framework/marketing/attribution/kit/apps_flyer_parameters.h"

namespace Veltrane {

class IAppsFlyer {
 public:
  virtual ~IAppsFlyer() = default;

  virtual bool DebugMode() const = 0;
  virtual void SetDebugMode(bool debugMode) = 0;

  // VeltraneAppsFlyer fills these in Setup; EmptyAppsFlyer does not set them.
  std::string AppId, AppsFlyerKey;
  // The last that were received
  AppsFlyerConversionData ConversionData;
  // Replaced as a whole by each readable attribution. An unreadable one leaves the former values
  // in place.
  AppsFlyerAttributionData AttributionData;
};

// A service that is bound under one of these is notified once it has been resolved. Raw listeners come first.

template <class Data>
class IAppsFlyerConversionListenerOf {
 public:
  virtual ~IAppsFlyerConversionListenerOf() = default;
  virtual void OnConversionSuccess(const Data& data) = 0;
  virtual void OnConversionFailure(const std::string& error) = 0;
};
using IAppsFlyerRawConversionListener = IAppsFlyerConversionListenerOf<std::string>;
using IAppsFlyerConversionListener = IAppsFlyerConversionListenerOf<AppsFlyerConversionData>;

template <class Data>
class IAppsFlyerAttributionListenerOf {
 public:
  virtual ~IAppsFlyerAttributionListenerOf() = default;
  virtual void OnAttributionSuccess(const Data& data) = 0;
  virtual void OnAttributionFailure(const std::string& error) = 0;
};
using IAppsFlyerRawAttributionListener = IAppsFlyerAttributionListenerOf<std::string>;
using IAppsFlyerAttributionListener = IAppsFlyerAttributionListenerOf<AppsFlyerAttributionData>;

class IAppsFlyerInviteLinkListener {
 public:
  virtual ~IAppsFlyerInviteLinkListener() = default;
  virtual void OnInviteLinkSuccess(const std::string& link) = 0;
  virtual void OnInviteLinkFailure(const std::string& error) = 0;
};

}  // namespace Veltrane
