/*
 * Checks the news settings against a scripted server and faked notifications: recovering a refused
 * registration, and getting past a missing permission and a failed token. Both tests draw the
 * group with a store of their own and press its buttons by their texts.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { createSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { notifications } from "@/platform/notifications.fake";
import { pass, scriptedServer } from "@tests/campaigns/scriptedServer";
import { renderScreen } from "@tests/renderScreen";
import { NewsGroup } from "./CampaignSettings";
import { createCampaignStore } from "./store/campaignStore";
import { STARTING_CAMPAIGNS } from "./store/campaignView";

// Jest lifts this call above the imports, so the factory requires the settings itself.
jest.mock("@/core/settings", () => require("@tests/campaigns/scriptedServer").settings);
const server = scriptedServer();
const texts = appStrings.campaigns;
const RECOVERY = "campaign-installations/recovery";

async function open() {
  renderScreen(<NewsGroup store={server.run(createCampaignStore(createSignal(STARTING_CAMPAIGNS)))} />);
  await act(pass);
}

async function press(text: string) {
  fireEvent.press(screen.getByText(text));
  await act(pass);
}

// A 409 on registration brings up the recovery form.
test("a refused registration is recovered with a code, typed in any digits", async () => {
  server.answers = { "campaign-installations": 409, [RECOVERY]: { sent: true } };
  await open();
  await press(texts.recoverySend);
  // Arabic-Indic, Persian and Latin digits with a spaced dash; the server must get 482913.
  fireEvent.changeText(screen.getByLabelText(texts.recoveryCode), "٤٨٢ - ۹۱3");
  server.answers[RECOVERY] = 403;
  await press(texts.recoveryVerify);
  screen.getByText(texts.recoveryError);

  server.answers = { [RECOVERY]: { recovered: true } };
  await press(texts.recoveryVerify);
  screen.getByText(texts.recoveryDone);
  // The first request asks for the code and carries an empty one; the other two are the failed and
  // the successful check.
  expect(server.sent(RECOVERY).map(({ body }) => body?.code)).toEqual(["", "482913", "482913"]);
  expect(screen.queryByText(texts.registrationServerError)).toBeNull();
});

test("a missing permission and a failed token each have their way out", async () => {
  // Permission can still be asked for, so the press gets past it and meets the failing token next.
  notifications.current = { granted: false, canAskAgain: true, status: "undetermined" };
  notifications.failPushToken = new Error("no service");
  await open();
  await press(texts.requestPermission);
  screen.getByText(texts.registrationTokenError);
  notifications.failPushToken = null;
  await press(texts.retry);
  expect(screen.queryByText(texts.retry)).toBeNull();
});
