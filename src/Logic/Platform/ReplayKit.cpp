/*
 * Passes recorder requests by name to the iPhone port and turns each reply into the bool or text
 * the caller wants.
 */
#include "Logic/Platform/ReplayKit.h"

#include "Framework/Session/QvApplication.h"
#include "Logic/Platform/IPhone.h"

static Value Call(std::string_view method, const Value::List& arguments = {})
{
    // On another device nothing is asked: an empty Value takes the place of the reply, so callers
    // need no device check.
    return QvApplication::IsMobileIPhone() ? IPhone::Get().Call(method, arguments) : Value();
}

bool ReplayKit::recordingAvailable() { return Call("recordingAvailable").AsBool(); }
bool ReplayKit::availableReplayKit() { return Call("availableReplayKit").AsBool(); }
std::string ReplayKit::lastError() { return Call("lastError").AsText(); }
bool ReplayKit::isRecording() { return Call("isRecording").AsBool(); }
void ReplayKit::StartRecording(bool enableMicrophone) { Call("StartRecording", {enableMicrophone}); }
void ReplayKit::StopRecording() { Call("StopRecording"); }
void ReplayKit::Preview() { Call("Preview"); }
void ReplayKit::Discard() { Call("Discard"); }
