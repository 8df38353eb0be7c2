import { act } from "@testing-library/react-native";
import { type Href, Redirect, router, Stack } from "expo-router";
import { Tabs } from "expo-router/js-tabs";
import { renderRouter } from "expo-router/testing-library";
import { useEffect } from "react";
import { Text } from "react-native";
import { openPage, returnToTab, useTabsInFront } from "./pageNavigation";
import { resetPageOpenGuard } from "./pageOpenGuard";

let homes = 0;

function Home() {
  useEffect(() => void (homes += 1), []);
  return <Text>home</Text>;
}

function TabsLayout() {
  useTabsInFront();
  return <Tabs />;
}

const page = () => null;

beforeEach(() => {
  homes = 0;
  resetPageOpenGuard();
});

async function start(...pages: Href[]) {
  const app = renderRouter(
    {
      _layout: () => <Stack />,
      "(tabs)/_layout": TabsLayout,
      "(tabs)/index": Home,
      "(tabs)/habits": page,
      "(tabs)/readiness/_layout": {
        default: () => <Stack />,
        unstable_settings: { initialRouteName: "index" },
      },
      "(tabs)/breathing": () => <Redirect href="/readiness/recall" withAnchor />,
      "(tabs)/readiness/index": page,
      "(tabs)/readiness/recall": page,
      settings: page,
      "settings-section": page,
    },
    { initialUrl: "/" },
  );
  for (const next of pages) await act(async () => router.push(next));
  return app;
}

test.each([
  [[], "/habits?review=1"],
  [[], "/?focusReminder=open"],
  [["/habits"], "/?focusReminder=open"],
  [["/settings"], "/?focusReminder=open"],
  [["/settings", "/settings-section"], "/habits?review=1"],
  [["/readiness", "/readiness/recall"], "/habits?review=1"],
] satisfies [Href[], string][])("from %j a reminder leads to %s, with one home", async (pages, target) => {
  const app = await start(...pages);
  await act(async () => returnToTab(target as Href));
  expect(app.getPathnameWithParams()).toBe(target);
  expect(homes).toBe(1);
  expect(router.canDismiss()).toBe(false);
});

test("a page that gives way to a tab leaves the one home, a tab's longer namesake is a page", async () => {
  const app = await start("/settings");
  await act(async () => void openPage("/?thoughtVault=review", "replace"));
  expect(homes).toBe(1);
  expect(router.canDismiss()).toBe(false);
  resetPageOpenGuard();
  await act(async () => void openPage("/settings"));
  resetPageOpenGuard();
  await act(async () => void openPage("/settings-section", "replace"));
  expect(app.getPathname()).toBe("/settings-section");
  expect(router.canDismiss()).toBe(true);
});

test.each(["/readiness/recall", "/breathing"])(
  "the hub lies below an exercise opened by %s",
  async (path) => {
    const app = await start();
    await act(async () => void openPage(path as Href));
    expect(app.getPathname()).toBe("/readiness/recall");
    await act(async () => router.back());
    expect(app.getPathname()).toBe("/readiness");
  },
);
