#pragma once

// Declares the protocol's messages, so that headers can name them without protobuf's own. A nested message
// User.Login.Request is the class User_Login_Request. Their definitions are in "QV/Rpc/Tarquil/<schema>.pb.h".

namespace google::protobuf {
class Any;
class Descriptor;
class Empty;
class Message;
class Timestamp;
}  // namespace google::protobuf

namespace qv::rpc::tarquil {
class BasicRequestContext;
class Error;
class Error_Data;
class Error_Service;
class LegalAgreement_Request;
class LegalAgreement_Response;
class Packet_Command;
class Packet_CommandResponse;
class Packet_Data;
class Packet_PushCommand;
class Packet_Request;
class Packet_Response;
class Ping_Request;
class RequestContext;
class StatusDetails;
class TermsOfService_AdTracking_Request;
class TermsOfService_AdTracking_Response;
class TermsOfService_Data;
class Test_Request;
class Test_Response;
class Track_AuthorizedRequest;
class Track_Event;
class Track_UnauthorizedRequest;
class User_Link_Account;
class User_Link_Confirm_Request;
class User_Link_Confirm_Response;
class User_Link_Info;
class User_Link_Mapping_Data;
class User_Link_Mapping_Request;
class User_Link_Mapping_Response;
class User_Link_Request;
class User_Link_Response;
class User_Login_GenericData;
class User_Login_GenericData_ChannelSettings;
class User_Login_GenericData_User;
class User_Login_Request;
class User_Login_Request_MarketingIds;
class User_Login_Response;
enum User_AgeGroup : int;
enum User_Importance : int;
enum User_Link_Decision : int;
enum User_Link_Provider : int;
enum User_Link_Type : int;
}  // namespace qv::rpc::tarquil

namespace qv::rpc::pellor {
class Notification;
class SubscribeRequest;
class SubscribeResponse;
}  // namespace qv::rpc::pellor

namespace Veltrane {
namespace Rpc = qv::rpc::tarquil;
namespace Pellor = qv::rpc::pellor;
}  // namespace Veltrane
