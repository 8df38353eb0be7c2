/*
 * Checks which revision the backup controls pass on when the cloud changes under an open dialog,
 * and which choices they offer when only recovery copies exist. `panel` builds the account from
 * the two facts that vary. The tests then press visible labels and call `settle` between the
 * steps, because a dialog that has just opened is still guarded.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { type Account, STARTING_ACCOUNT } from "@/account/store/account";
import { type AccountMetadata, emptyImageRecovery } from "@/core/account/accountMetadata";
import { appStrings } from "@/core/texts/appStrings";
import { renderScreen } from "@tests/renderScreen";
import { AccountBackup } from "./AccountBackup";

const texts = appStrings.account;
const copy = (updatedAt: number) => ({
  updatedAt,
  size: 1,
  contractVersion: 1,
  images: { total: 0, missing: 0 },
});
const replaceBackup = jest.fn();

/**
 * A null `currentRevision` also leaves the profile without a backup. `needsRestore` is true either
 * way, so replacing the backup is offered in both tests.
 */
function panel(currentRevision: number | null, recovery: number[] = []) {
  const backup = currentRevision === null ? null : copy(currentRevision);
  const metadata: AccountMetadata = {
    version: 2,
    origin: "",
    profile: { id: "apple:1", provider: "apple", name: null, email: null, backup, deletionPending: false },
    backupEnabled: false,
    lastHash: null,
    lastBackupAt: null,
    imageRecovery: emptyImageRecovery(),
  };
  const backupSafety = {
    ready: true,
    checking: false,
    needsRestore: true,
    recovery: recovery.map(copy),
    currentRevision,
  };
  const account: Account = { ...STARTING_ACCOUNT, ready: true, canBackUp: true, backupSafety, replaceBackup };
  return <AccountBackup account={account} metadata={metadata} />;
}

/**
 * Half a second of fake time is enough for the guard of a new dialog to go.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(500));
beforeEach(() => void jest.useFakeTimers());

test("a replacement is of the backup that the user saw, and no double tap confirms it", async () => {
  renderScreen(panel(5));
  fireEvent.press(screen.getByText(texts.otherBackupOptions));
  await settle();
  // The cloud moves from 5 to 6 while the question is open, yet the call expected below still
  // carries 5.
  screen.rerender(panel(6));
  expect(screen.queryAllByTestId("double-tap-guard", { includeHiddenElements: true })).toEqual([]);
  fireEvent.press(screen.getByText(texts.useDeviceData));
  expect(screen.getAllByTestId("double-tap-guard", { includeHiddenElements: true })).not.toEqual([]);
  await settle();
  fireEvent.press(screen.getByText(texts.replaceBackupConfirm));
  expect(replaceBackup.mock.calls).toEqual([[5]]);
});

test("with nothing but recovery copies there is no latest one to offer", async () => {
  renderScreen(panel(null, [1]));
  fireEvent.press(screen.getByText(texts.restoreSaved));
  await settle();
  const offered = [texts.restoreLatest, texts.recoveryBackups, texts.useDeviceData];
  expect(offered.map((label) => screen.queryByText(label) !== null)).toEqual([false, true, true]);
});
