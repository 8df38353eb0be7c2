import { rmSync } from "node:fs";
import { FILES_FOLDER } from "@/platform/files.fake";

// Here frames follow each other without any time between them, and an animation that never ends
// would keep the processor busy. Set before each test, because libraries set their own on loading.
let isOver = false;
beforeEach(() => {
  // Not after a test: its screen is still there then, and its animations would run on for real.
  jest.useRealTimers();
  globalThis.requestAnimationFrame = (draw) =>
    setTimeout(() => isOver || draw(performance.now()), 16) as unknown as number;
  globalThis.cancelAnimationFrame = (frame) => clearTimeout(frame);
});

afterAll(() => {
  // Its worker soon runs the next file's tests, and they would fail with what is left of an animation.
  isOver = true;
  rmSync(FILES_FOLDER, { recursive: true, force: true });
});
