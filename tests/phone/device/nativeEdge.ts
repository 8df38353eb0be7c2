/**
 * All that is replaced: what Kotlin does on a phone. To add a package, read its Kotlin, write a
 * double beside this file that does the same, and give it a line here. A native module that has no
 * double is absent, or is one of the Jest preset's, which do nothing.
 */
import { createHash, getRandomValues, randomUUID } from "node:crypto";
import { appState } from "./activity";
import { aes } from "./aes";
import { asyncStorage, storedValues } from "./asyncStorage";
import { audio, speaker } from "./audio";
import { documentPicker } from "./documentPicker";
import { forgetListeners } from "./events";
import { gyroscopeModule } from "./gyroscope";
import { locationModule, surroundings } from "./location";
import { notificationModules, tray } from "./notifications";
import { secrets, secureStoreModule } from "./secureStore";
import { shared, sharing, viewShot } from "./sharing";
import { recogniser, speechModule } from "./speech";
import { closeConnections, eraseDatabases, sqlite } from "./sqlite";
import { store, storeReviewModule } from "./storeReview";
import { narrator, textToSpeechModule } from "./textToSpeech";
import { cinema, createVideoPlayer } from "./video";
import { line, permissionsAndroid, SilentLogger } from "./webRtc";

/** The package's own files in memory, loaded once so that they outlast a restart. */
const fileSystem = jest.requireActual("../../../node_modules/expo-file-system/mocks/FileSystem");

/** By the name under which a package asks for them; the package's own script still runs. */
const nativeModules: Record<string, object> = {
  ...notificationModules,
  ExpoIntentLauncher: { startActivity: async () => ({ resultCode: 0 }) },
  ExpoLocation: locationModule,
  ExpoSecureStore: secureStoreModule,
  ExpoSpeech: textToSpeechModule,
  ExpoSpeechRecognition: speechModule,
  ExpoStoreReview: storeReviewModule,
};

/** Packages, or files of them, that are replaced whole. */
const packages: Record<string, () => unknown> = {
  "@react-native-async-storage/async-storage": () => asDefault(asyncStorage),
  "../../../node_modules/@livekit/react-native-webrtc/lib/commonjs/Logger": () => asDefault(SilentLogger),
  // A build of our own, where the preset plays Expo's client.
  "expo/src/environment/ExpoGo": () => ({
    isRunningInExpoGo: () => false,
    getExpoGoProjectConfig: () => null,
  }),
  "expo-audio": () => audio,
  "expo-crypto": () => ({
    ...aes,
    CryptoDigestAlgorithm: { SHA256: "SHA-256" },
    digest: async (name: string, bytes: Uint8Array) =>
      Uint8Array.from(createHash(name).update(bytes).digest()).buffer,
    getRandomValues,
    randomUUID,
  }),
  "../../../node_modules/expo-file-system/src/ExpoFileSystem": () => asDefault(fileSystem),
  "expo-file-system/legacy": () => ({
    async moveAsync({ from, to }: { from: string; to: string }) {
      const { Directory, File, Paths } = require("expo-file-system");
      const Entry = Paths.info(from).isDirectory ? Directory : File;
      await new Entry(from).move(new Entry(to), { overwrite: true });
    },
  }),
  "expo-document-picker": () => documentPicker,
  "expo-sharing": () => sharing,
  // The package brings a double of its own, which the preset prefers, and which answers nothing.
  "../../../node_modules/expo-location/build/ExpoLocation": () => asDefault(locationModule),
  "../../../node_modules/expo-sensors/build/ExponentGyroscope": () => asDefault(gyroscopeModule),
  "expo-sqlite": () => sqlite,
  "expo-video": () => ({ createVideoPlayer, VideoView: "VideoView" }),
  "react-native-keyboard-controller": () => jest.requireActual("react-native-keyboard-controller/jest"),
  "react-native-view-shot": () => viewShot,
  "react-native/Libraries/AppState/AppState": () => asDefault(appState),
  "react-native/Libraries/PermissionsAndroid/PermissionsAndroid": () => asDefault(permissionsAndroid),
};

/** The app's process has ended; what it stored stays. */
export function endProcess(): void {
  closeConnections();
  forgetListeners();
  speaker.players = [];
  cinema.players = [];
  recogniser.options = null;
  narrator.queue = [];
  line.hangUp();
  appState.currentState = "active";
}

export function eraseDevice(): void {
  eraseDatabases();
  storedValues.clear();
  secrets.clear();
  shared.length = 0;
  tray.erase();
  surroundings.answer = "granted";
  store.reviewRequests = 0;
  narrator.voices = [];
  speaker.unreachable.clear();
  cinema.unreachable.clear();
  fileSystem.__resetMockFileSystem();
}

function asDefault(value: unknown) {
  return { __esModule: true, default: value };
}

Object.assign(globalThis.expo.modules, nativeModules);
for (const [name, make] of Object.entries(packages)) jest.doMock(name, make);
