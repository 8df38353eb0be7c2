import { type Href, useLocalSearchParams } from "expo-router";
import { useCardsSettings } from "@/cards/CardsProvider";
import type { SelfTestMode } from "@/cards/selftests/selfTestRun";
import { navigateBack, openPage, returnToTab } from "@/core/kit/pageNavigation";

export function cardsHomeHref(tabEnabled: boolean): "/cards" | "/settings-section?section=cards" {
  return tabEnabled ? "/cards" : "/settings-section?section=cards";
}

/** Back; from a page that was opened by a link, to the given page or to the cards' home. */
export function useCardsBack(): (fallback?: Href) => void {
  const { tabEnabled } = useCardsSettings().settings;
  return (fallback) => navigateBack(fallback ?? cardsHomeHref(tabEnabled));
}

/** To the cards tab, or to the setting that hides it. */
export function useOpenCardsHome(): (params?: Record<string, string>) => void {
  const { tabEnabled } = useCardsSettings().settings;
  return (params) => {
    if (tabEnabled) returnToTab({ pathname: "/cards", params });
    else openPage(cardsHomeHref(false), "navigate");
  };
}

/** Without the parameters that have no value. */
export function pageHref(
  pathname: string,
  params: Record<string, string | null | undefined | false> = {},
): Href {
  const given = Object.entries(params).filter((entry): entry is [string, string] => Boolean(entry[1]));
  return { pathname, params: Object.fromEntries(given) };
}

export const selfTestHubHref = (subject: string) => pageHref("/cards-test", { subject });

export const selfTestRunHref = (test: string, subject: string, mode: SelfTestMode = "full") =>
  pageHref("/cards-test-run", { test, subject, mode });

/** The page's parameters, each as one text or not at all. */
export function useTextParams(): Partial<Record<string, string>> {
  const params = useLocalSearchParams();
  return Object.fromEntries(
    Object.entries(params).filter(
      (entry): entry is [string, string] => typeof entry[1] === "string" && entry[1] !== "",
    ),
  );
}
