#include "developer/Developer.h"

#include "developer/DebugCanvas.h"
#include "developer/DebugLoadingView.h"
#include "developer/DebugPanel.h"
#include "developer/FpsCounterTxt.h"
#include "developer/GameDebugCanvas.h"
#include "developer/TestSuite.h"
#include "developer/TestSuiteView.h"
#include "developer/TovoDemo.h"

namespace Orvane {

void RegisterDeveloperTypes() {
  Types::AddAll<DebugButton, DebugCanvas, DebugLoadingView, DebugPanel, FpsCounterTxt, TestCaseView,
                TestSuiteView, TovoDemo, Game::GameDebugCanvas>();
}

void BindDeveloper(Context& context) {
  context.Binder().Bind<TestSuite>().CrossContext();
  context.Binder().Bind<TestCase>().CrossContext();
}

}  // namespace Orvane
