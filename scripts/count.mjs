// A reporter for npm test: how many tests passed and failed, and which needed a second try. It writes that into the file
// named by the setting TEST_COUNT.
import { writeFileSync } from 'node:fs';

export default class Count {
  #count = { passed: 0, failed: 0, again: [] };

  onTestCaseResult(test) {
    const { state } = test.result();
    if (state === 'skipped') return;
    this.#count[state]++;
    if (test.diagnostic()?.retryCount)
      this.#count.again.push(`${test.module.relativeModuleId}: ${test.fullName}`);
  }

  onTestRunEnd() {
    writeFileSync(process.env.TEST_COUNT, JSON.stringify(this.#count));
  }
}
