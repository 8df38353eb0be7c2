import "./device/nativeEdge";
import { takeFaults, watchForFaults } from "./faults";
import { closeApp } from "./openApp";

// A test loads the whole app, and the first one also compiles it.
jest.setTimeout(600_000);
watchForFaults();

afterEach(async () => {
  await closeApp();
  expect(takeFaults()).toEqual([]);
});
