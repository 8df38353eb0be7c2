// Loaded with the start: it has to hear of the browser's Back before the router does.
import "./backAction";

/** Puts the route in place of the link that the browser was opened with. */
export function openStartAddress(rewrite: (path: string) => string): void {
  const path = location.pathname + location.search;
  const route = rewrite(path);
  if (route !== path) history.replaceState(null, "", route);
}
