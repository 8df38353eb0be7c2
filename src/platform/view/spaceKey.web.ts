const TOGGLES = 'div:is([role="checkbox"], [role="radio"], [role="switch"], [role="tab"])';

/** Everybody ticks a box with Space, but react-native-web lets that key press only buttons. */
export function enableSpaceKey(): void {
  document.addEventListener("keydown", (event) => {
    const { key, target, repeat } = event;
    if (key !== " " || !(target instanceof HTMLElement) || !target.matches(TOGGLES)) return;
    event.preventDefault();
    if (!repeat) target.click();
  });
}
