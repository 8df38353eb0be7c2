/*
 * Bundles a test page once, at import, and serves it to any number of pages from an intercepted
 * address.
 */
import { build } from "esbuild";
import type { Page } from "playwright-core";

const bundled = build({
  entryPoints: ["tests/browser/devicePage.ts"],
  bundle: true,
  write: false,
  resolveExtensions: [".web.tsx", ".web.ts", ".tsx", ".ts", ".web.js", ".js", ".json"],
  mainFields: ["browser", "module", "main"],
  alias: { "react-native": "react-native-web" },
  define: {
    __DEV__: "false",
    "process.env.NODE_ENV": '"production"',
    "process.env.EXPO_OS": '"web"',
    "process.env": "{}",
    global: "globalThis",
  },
});

/** `atOnce` runs while the page loads; what `evaluate` runs counts as done by the user's hand. */
export async function openDevice(page: Page, atOnce: () => void = () => {}): Promise<void> {
  const { text } = (await bundled).outputFiles[0]!;
  // The function travels as source text, so it cannot use variables from around it. It runs after
  // the bundle, and "</" is escaped because a closing tag inside a string would end the script
  // early.
  const scripts = [text, `(${atOnce})()`].map(
    (script) => `<script>${script.replaceAll("</", "<\\/")}</script>`,
  );
  await page.route("**/device", (route) =>
    route.fulfill({
      contentType: "text/html; charset=utf-8",
      body: `<!doctype html><body>${scripts.join("")}`,
    }),
  );
  await page.goto("/device");
}
