/*
 * Walks through the atmospheres screen with the real provider, over fake storage, files and
 * network. It previews a scene, chooses it, and holds the film's download back until the test lets
 * it arrive, so that the state in between can be checked.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { sha256Hex } from "@/core/hash";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { renderScreen } from "@tests/renderScreen";
import { FocusAtmosphereProvider } from "./FocusAtmosphereProvider";
import { FocusAtmospheresScreen } from "./FocusAtmospheresScreen";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example/wp-json/vererazu/v1" }));
jest.mock("@/core/launch/AppLaunchProvider", () => ({ useAppLaunchScreenReady: () => undefined }));
jest.mock("expo-router", () => ({ useIsFocused: () => true, router: {} }));

/**
 * Bytes and hash belong to the body "film" that the fake download delivers; change them together.
 */
const film = {
  url: "https://content.example/wp-content/uploads/lian.mp4",
  bytes: 4,
  sha256: sha256Hex("film"),
  version: 1,
};

test("a look changes nothing; a choice is kept and brings its film", async () => {
  // Replaced by the promise's resolve function, which the promise hands over at once.
  let arrive = (_now?: unknown) => {};
  files.downloads.set(film.url, { body: "film", after: new Promise((resolve) => (arrive = resolve)) });
  const catalog = { schemaVersion: 1, media: { focusAtmosphereWomanWork: film } };
  // Builds a new response for each call, because a body can be read only once.
  jest
    .spyOn(globalThis, "fetch")
    .mockImplementation(
      async () => new Response(JSON.stringify(catalog), { headers: { "content-type": "application/json" } }),
    );
  renderScreen(<FocusAtmospheresScreen />, {
    within: (inner) => <FocusAtmosphereProvider>{inner}</FocusAtmosphereProvider>,
  });
  expect(await screen.findByText("اختيارك الحالي")).toBeTruthy();

  fireEvent.press(screen.getByRole("button", { name: /^ليان تعمل معك/ }));
  // Lets pending promises settle, so that a write caused by the look would show up in the next
  // check.
  await act(async () => undefined);
  expect(keyValueStore.entries.size).toBe(0);

  fireEvent.press(screen.getByRole("button", { name: "اختر هذه الأجواء" }));
  expect(await screen.findByText(/^جارٍ التنزيل/)).toBeTruthy();
  // The choice is stored as JSON, hence the inner quotes, and already while the film is still on
  // its way.
  expect([...keyValueStore.entries.values()]).toEqual(['"lian"']);
  expect(screen.getByRole("button", { name: /^ليان تعمل معك.*اختيارك الحالي/ })).toBeTruthy();

  // With the film there, the download offer gives way to the status line.
  await act(async () => arrive());
  expect(await screen.findByText("اختيارك الحالي")).toBeTruthy();
});
