import type { Href } from "expo-router";
import { isTabPath, returnToTab } from "@/core/kit/pageNavigation";
import { webHost } from "@/core/settings";
import { redirectSystemPath } from "./redirectSystemPath";

const SIGN_IN_RETURN = /^\/account\/apple\/?(?:[?#]|$)/;
const GOOGLE_RETURN = /^com\.googleusercontent\.apps\./i;

/** The router's question about every link that a phone hands to the app; null when it is followed already. */
export function followLink(link: { path: string; initial: boolean }): string | null {
  // An iPhone tells the router of it too. It leads nowhere, which would take the user home from the sign-in.
  if (!link.initial && GOOGLE_RETURN.test(link.path)) return null;
  const route = redirectSystemPath(link);
  const path = toPath(route);
  // Android tells the router too of the link that ends a sign-in. The return route would put a
  // second account page above the one that is waiting.
  if (!link.initial && path !== null && SIGN_IN_RETURN.test(path)) return "/account";
  if (link.initial || path === null || !isTabPath(path)) return route;
  // The router would put a second home above the page in front.
  returnToTab(path as Href);
  return null;
}

/** What a link of the app's own scheme or site says to the router. */
function toPath(route: string): string | null {
  if (route.startsWith("/")) return route;
  const [, scheme, rest] = /^(vererazu|https?):\/\/(.*)$/i.exec(route) ?? [];
  if (scheme === undefined || rest === undefined) return null;
  if (scheme.toLowerCase() === "vererazu") return `/${rest.replace(/^\/+/, "")}`;
  return webHost && rest.startsWith(`${webHost}/`) ? rest.slice(webHost.length) : null;
}
