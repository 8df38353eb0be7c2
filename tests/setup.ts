// Here frames follow each other without any time between them, and an animation that never ends
// would keep the processor busy. Set before each test, because libraries set their own on loading.
beforeEach(() => {
  globalThis.requestAnimationFrame = (draw) =>
    setTimeout(() => draw(performance.now()), 16) as unknown as number;
  globalThis.cancelAnimationFrame = (frame) => clearTimeout(frame);
});

afterEach(() => jest.useRealTimers());
