import type { App } from "./openApp";

/** An answer is there from the start, and takes a press once enough of the line has shown. */
export async function answer(app: App, name: string) {
  await app.until(
    () => app.screen.queryByRole(/button|checkbox/, { name, disabled: false }),
    `${name} stays shut`,
  );
  await app.press(name);
}
