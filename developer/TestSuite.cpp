#include "developer/TestSuite.h"

namespace Orvane {

TestCaseResult TestCaseResult::CreateFromCondition(bool success, std::string successDetails,
                                                   std::string failureDetails) {
  return success ? Create(TestCaseResultCode::Success, std::move(successDetails))
                 : Create(TestCaseResultCode::Failure, std::move(failureDetails));
}

void TestCase::Run(const Callback<TestCaseResult>& report) const {
  for (const TestPrecondition& condition : preconditions) {
    if (condition.preCondition()) continue;
    return report(TestCaseResult::Create(TestCaseResultCode::CannotArrange, condition.notMetDetails));
  }
  Test(report);
}

void TestSuite::AddTest(TestAction test, std::string description, std::string details,
                        std::vector<TestPrecondition> preconditions) {
  const std::shared_ptr<TestCase> added = injector_->Get<TestCase>();
  added->Test = std::move(test);
  added->Description = std::move(description);
  added->Details = std::move(details);
  added->preconditions = std::move(preconditions);
  AddTest(added);
}

void TestSuite::AddTest(TestAction test, std::string description, std::string details, bool isPreconditionMet,
                        std::string preconditionDescription) {
  AddTest(std::move(test), std::move(description), std::move(details),
          {TestPrecondition::Create([isPreconditionMet] { return isPreconditionMet; },
                                    std::move(preconditionDescription))});
}

}  // namespace Orvane
