// The application object: the services and modules that it is made of, the framework's signals, and the
// contracts through which lower folders ask higher ones, with a stand-in for each.
//
// It promises that a fault in one module or service leaves the others working. All of it belongs to the main
// thread. Whoever needs something that a higher folder offers asks for its contract here (ISceneManager.h),
// and must get on with the stand-in, which does nothing. Start with GameApplication.h.
#pragma once

namespace Orvane {

// Makes the folder's components known to scenes and templates. Once, at the program's start, after
// RegisterFoundationTypes.
void RegisterKernelTypes();

}  // namespace Orvane
