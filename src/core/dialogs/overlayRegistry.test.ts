import { createOverlayRegistry } from "./overlayRegistry";

test("the deepest overlay is on top, and of equal ones the latest", () => {
  const registry = createOverlayRegistry();
  const heard: (string | null)[] = [];
  registry.top.subscribe(() => heard.push(registry.top.get()));
  const closeFirst = registry.add("first", 1);
  registry.add("nested", 2);
  const closeSecond = registry.add("second", 1);
  expect(registry.top.get()).toBe("nested");
  closeFirst();
  closeSecond();
  expect(heard).toEqual(["first", "nested"]);
});

test("a block hides them all until it is released, once", () => {
  const registry = createOverlayRegistry();
  registry.add("dialog", 3);
  const release = registry.block();
  expect(registry.top.get()).not.toBe("dialog");
  const releaseOther = registry.block();
  release();
  release();
  expect(registry.top.get()).not.toBe("dialog");
  releaseOther();
  expect(registry.top.get()).toBe("dialog");
});
