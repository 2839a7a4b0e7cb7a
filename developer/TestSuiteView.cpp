#include "developer/TestSuiteView.h"

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/scene/Template.h"

namespace Orvane {
namespace {

Colour ColourOf(TestCaseResultCode code) {
  switch (code) {
    case TestCaseResultCode::Success:
      return {0, 1, 0, 1};
    case TestCaseResultCode::Failure:
      return {1, 0, 0, 1};
    case TestCaseResultCode::CannotArrange:
      return {1, 0, 1, 1};
    case TestCaseResultCode::Inconclusive:
      break;
  }
  return {1, 0.92f, 0.016f, 1};
}

}  // namespace

// ---- TestCaseView

void TestCaseView::Members(MemberList& list) {
  MainView::Members(list);
  list("ActButton", actButton_);
  list("resultImage", resultImage_);
  list("details", details_);
}

void TestCaseView::SetUp(std::shared_ptr<TestCase> testCase) {
  testCase_ = std::move(testCase);
  actButton_->Clicked().Add(this, &TestCaseView::RunTest);
  actButton_->Host().Find<Label>()->SetText(testCase_->Description);
  details_->SetText(testCase_->Details);
}

void TestCaseView::RunTest() {
  testCase_->Run({this, &TestCaseView::ShowResult});
}

void TestCaseView::ShowResult(TestCaseResult result) {
  resultImage_->SetColour(ColourOf(result.Result));
  if (!result.Details.empty()) details_->SetText(result.Details);
}

// ---- TestSuiteView

void TestSuiteView::Members(MemberList& list) {
  BaseModalView::Members(list);
  list("layout", layout_);
  list("closeButton", closeButton_);
}

void TestSuiteView::OnModalOpenComplete() {
  BaseModalView::OnModalOpenComplete();
  LoadTestCaseViews();
}

void TestSuiteView::LoadTestCaseViews() {
  closeButton_->Clicked().Add(appModalView_, &AppModalView::Close);
  const auto row = Resources::Load<Template>("Debug/TestSuites/DebugTest");
  for (const std::shared_ptr<TestCase>& testCase : suite_->Tests()) {
    const Ref<SceneObject> made = Instantiate(row);
    made->SetParent(layout_, Keep::Local);
    made->Get<TestCaseView>()->SetUp(testCase);
  }
}

}  // namespace Orvane
