import "./device/nativeEdge";
import { closeApp } from "./openApp";
import { takeFaults, watchForFaults } from "./faults";

// A test loads the whole app, and the first one also compiles it.
jest.setTimeout(600_000);
watchForFaults();

afterEach(async () => {
  await closeApp();
  expect(takeFaults()).toEqual([]);
});
