/*
 * Declares the commands that play, stop and adjust ambient sounds, the Quran radio and library
 * items. They share the group name audio, which is passed once to inGroup instead of standing in
 * each entry. The ids that the arguments ask for come from app.audio, app.stations and
 * app.content, the same context members that WYLA_GROUPS lists for this group, so a renamed member
 * has to change in both places.
 */
import { inGroup, type CommandNote } from "./commandDeclaration";
import { ON } from "./sharedArguments";

/**
 * The endsConversation flag stands on the stopping and muting commands too, not just on those that
 * start playback. It stays on the device: buildManifest copies only group, summary, policy and
 * args of a command, so the service learns of this effect through the words of MEDIA_NOTES.
 */
export const MEDIA_COMMANDS = inGroup("audio", {
  "audio.select": {
    policy: "direct",
    summary: "Turn one ambient sound on or off; a brainwave replaces the playing one.",
    endsConversation: true,
    args: {
      id: {
        meaning:
          "Use name:<sound name as the user said it>, e.g. name:Gamma. The app matches it in the current catalog. For context references use the existing app.audio ID.",
        required: true,
      },
      enabled: ON,
    },
  },
  "audio.volume": {
    policy: "direct",
    summary: "Set the master ambient volume.",
    endsConversation: true,
    args: { volume: { meaning: "Percent 0..100.", required: true, min: 0, max: 100 } },
  },
  "audio.mute": {
    policy: "direct",
    summary: "Mute or unmute the ambient sounds.",
    endsConversation: true,
    args: { enabled: { meaning: "true to mute, false to unmute.", required: true } },
  },
  "radio.play": {
    policy: "direct",
    summary: "Play a Quran radio station.",
    endsConversation: true,
    args: { id: { meaning: "A station id from app.stations.", required: true } },
  },
  "radio.stop": {
    policy: "direct",
    summary: "Stop the radio.",
    endsConversation: true,
    args: {},
  },
  "content.play": {
    policy: "direct",
    summary: "Play a meditation or library item.",
    endsConversation: true,
    args: { id: { meaning: "A content id from app.content or a content lookup.", required: true } },
  },
});

export const MEDIA_NOTES: CommandNote = {
  group: "audio",
  text: 'app.audio.sounds is a sample. For an explicit request to play or stop a named ambient sound, pass its spoken name to audio.select even if it is absent from the sample. An existence question alone must never change playback. Sounds, radio and content respect who owns the audio. Starting playback ends the voice conversation to free the audio; a "requested" receipt is not proof the sound is audible.',
};
