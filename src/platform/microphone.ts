/*
 * Hands both calls straight to `expo-audio`: one reads the permission as it stands, the other may
 * put the question to the user.
 */
import { getRecordingPermissionsAsync, requestRecordingPermissionsAsync } from "expo-audio";

export interface MicrophonePermission {
  granted: boolean;
  canAskAgain: boolean;
}

export interface Microphone {
  permission(): Promise<MicrophonePermission>;
  /** A browser's refusal is a rejection. */
  askPermission(): Promise<MicrophonePermission>;
}

export const microphone: Microphone = {
  permission: () => getRecordingPermissionsAsync(),
  askPermission: () => requestRecordingPermissionsAsync(),
};
