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
  Types::Add<DebugButton>("Orvane.DebugButton");
  Types::Add<DebugCanvas>("Orvane.DebugCanvas");
  Types::Add<DebugLoadingView>("Orvane.DebugLoadingView");
  Types::Add<DebugPanel>("Orvane.DebugPanel");
  Types::Add<FpsCounterTxt>("Orvane.FpsCounterTxt");
  Types::Add<TestCaseView>("Orvane.TestCaseView");
  Types::Add<TestSuiteView>("Orvane.TestSuiteView");
  Types::Add<TovoDemo>("Orvane.TovoDemo");
  Types::Add<Game::GameDebugCanvas>("Game.GameDebugCanvas");
}

void BindDeveloper(Context& context) {
  context.Binder().Bind<TestSuite>().CrossContext();
  context.Binder().Bind<TestCase>().CrossContext();
}

}  // namespace Orvane
