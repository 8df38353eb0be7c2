/*
 * Gathers what the lake shows and does into one object: the props of the selector, the ending and
 * the sheet, and the content of the stage. The timer's state and the intention go into the
 * presence hook, and its readings come back as room, view and light, from which the presets, the
 * line and the sharing follow. A preset runs in both directions: the draft's text is matched to an
 * index, and an index chosen in the sheet is written back to the draft. In solo mode, or without a
 * place key, the content is null.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { openPage } from "@/core/kit/pageNavigation";
import { useSignal } from "@/core/state/signal";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { useHome } from "@/home/session/useHome";
import { useActiveIntentionSession } from "@/intentions/IntentionsProvider";
import { presenceApi } from "@/rooms/client/roomsClient";
import type { LakePerson } from "@/rooms/contract/lake";
import { displayAuraName } from "@/rooms/labels/auraNames";
import type { LakeModeSelectorProps } from "@/rooms/lake/LakeModeSelector";
import { lakePlaceKey } from "@/rooms/presence/lakePlaceKey";
import { useAccessRequest } from "@/rooms/presence/useAccessRequest";
import { useLakePresence } from "@/rooms/presence/useLakePresence";
import { focusingAround, withoutHiddenPeople } from "@/rooms/scene/lakeCompany";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { tellRoomGone } from "@/rooms/share/appeal";
import { tellOfRooms } from "@/rooms/share/roomNotice";
import { shareLiveRoom, shareRoom } from "@/rooms/share/shareRoomText";
import type { RoomsSheetProps } from "@/rooms/sheets/RoomsSheet";
import { NO_LAKE } from "./homeLakeParts";
import { useCycleCompletion } from "./useCycleCompletion";
import { useLakeLine } from "./useLakeLine";
import { useRoomsSheetRequest } from "./useRoomsSheetRequest";
import { useSessionEnding } from "./useSessionEnding";

export type HomeLakeContent = NonNullable<ReturnType<typeof useHomeLake>["content"]>;

function openHostOptions(code: string) {
  openPage({ pathname: "/focus-room-manage", params: { code } });
}

/** Joins the timer, the rooms' service and the lake's views. */
export function useHomeLake() {
  const { timer, draft, records, isFocused } = useHome();
  const rooms = useFocusRooms();
  const { lakeMode: mode, lakeRoom, profile, inviteOpened, nameRoom, reportTimerCycleActive } = rooms;
  const sheet = useRoomsSheetRequest();
  const placeKey = lakePlaceKey(mode, lakeRoom?.code);

  // The long break belongs to the summary: the session on the lake ends with the last round.
  const isRunning = timer.isCycleInProgress && timer.phase !== "longBreak";
  const ended = useCycleCompletion(isRunning);
  // This takes the timer's whole cycle, long break included, unlike isRunning above.
  useEffect(
    () => reportTimerCycleActive(timer.isCycleInProgress),
    [reportTimerCycleActive, timer.isCycleInProgress],
  );

  // A preset is chosen for as long as it stands in the field.
  const [roomPresets, setRoomPresets] = useState(NO_LAKE.roomPresets);
  // The position of the field's text among the presets, or -1: with "Read" and "Write" as presets,
  // " Write " gives 1. The sheet marks its choice by this, while `preset` below follows the text
  // that is shared.
  const presetChoice = useSignal(draft.state, ({ text }) => roomPresets.indexOf(text.trim()));
  // Outside a running session the typed text counts as empty here, so a draft is not passed on
  // before the start. An active intention session takes precedence over it.
  const typed = useSignal(draft.state, ({ text }) => (isRunning ? text : ""));
  const text = useActiveIntentionSession((session) => session?.originalText ?? null) ?? typed;
  const preset = roomPresets.indexOf(text.trim());

  // An intention that matches a preset goes out as its index, such as the key "1", and any other
  // as its text. The completion comes from the hook above, so that one has to be called first.
  const presence = useLakePresence({
    available: rooms.available,
    ready: rooms.ready,
    hasIdentity: rooms.hasIdentity,
    privacy: rooms.privacy,
    homeFocused: isFocused,
    mode,
    room: lakeRoom?.code,
    prefetchTogether: mode === "room",
    intention: preset < 0 ? { text } : { key: String(preset) },
    completion: ended.completion,
    timer: {
      ready: timer.isReady,
      cycleInProgress: isRunning,
      cycleKey: timer.cycleSeed,
      phase: timer.phase,
      status: timer.status,
      phaseEndsAt: timer.phaseEndsAt,
      focusMinutes: timer.selectedFocusMinutes,
    },
    // The invitation and the stored room are dropped for whichever code is gone, but the user is
    // told only when it is the room the lake stands in.
    onRoomGone(code, reason) {
      rooms.inviteRejected(code);
      rooms.forgetRoom(code);
      if (lakeRoom?.code === code) tellRoomGone(lakeRoom, reason);
    },
  });
  const { lit } = presence;
  const room = presence.view?.room ?? null;
  useAccessRequest(room, presence.refresh);
  // Runs with each new room object, so a name that changed on the service reaches the stored room.
  useEffect(() => void (room && nameRoom(room)), [nameRoom, room]);
  const presets = room?.presetIntentions ?? NO_LAKE.roomPresets;
  // Compared by content, since a new reading may bring equal presets in a new array. Keeping the
  // old array spares HomeLake from publishing its parts again. Without a room the list falls back
  // to the empty one.
  if (presets.join("\n") !== roomPresets.join("\n")) setRoomPresets(presets);

  // The next reading may be half a minute away, and would not know of the user's light until then.
  const wasLit = useRef(lit);
  // As an effect event, refresh can change its identity without running the effect below; only a
  // change of the light does. The ref starts with the current value, so mounting alone asks for
  // nothing.
  const refresh = useEffectEvent(presence.refresh);
  useEffect(() => {
    if (wasLit.current !== lit) refresh();
    wasLit.current = lit;
  }, [lit]);
  const shownCode = room?.code;
  // Depends on the code and not on the room object, so it is not repeated with each reading of the
  // same room.
  useEffect(() => void (shownCode && inviteOpened(shownCode)), [inviteOpened, shownCode]);

  const [hiddenNow, setHiddenNow] = useState<readonly string[]>([]);
  // Two lists are joined: hiddenNow works at once and also on the open lake, while the room's own
  // list brings back those hidden there earlier.
  const view = withoutHiddenPeople(
    presence.view,
    new Set([...hiddenNow, ...(lakeRoom ? rooms.hiddenFor(lakeRoom.code) : [])]),
  );
  function hidePerson({ pid }: LakePerson) {
    setHiddenNow([...hiddenNow, pid]);
    if (lakeRoom) rooms.hideMember(lakeRoom.code, pid);
    // A room's hidden people are kept on the device; on the open lake only the service remembers them.
    presenceApi.hide(pid).catch(() => lakeRoom || tellOfRooms(texts.lake.hideNotKept));
  }

  // The layer gets this only while the user's own light is lit.
  function sendGlow({ pid }: LakePerson) {
    void presence.glow(pid).then((isSent) => isSent || tellOfRooms(texts.lake.glowFailed));
  }
  // Counted after the hidden people are taken out, so neither the warning against stopping nor a
  // shared text includes them.
  const around = focusingAround(view);
  // Without a room there is nothing to share yet, so the sheet for creating one opens instead.
  // During focus the text for a live room is used, with the number of people around.
  function invite() {
    const shareBase = rooms.config?.shareBaseUrl ?? null;
    if (!lakeRoom) return sheet.open("create");
    const sharing =
      presence.state === "focus"
        ? shareLiveRoom(lakeRoom, shareBase, around)
        : shareRoom(lakeRoom, shareBase);
    void sharing.then(tellOfRooms);
  }

  // Told once for the same words: they are sent again with every cycle.
  const refused = useRef<string | null>(null);
  // Reads the text of the latest render without making it a dependency. The ref keeps the last
  // refused words, so a refusal that goes and comes back with the same text stays silent.
  const tellOfRefusal = useEffectEvent(() => {
    if (refused.current === text) return;
    refused.current = text;
    tellOfRooms(texts.ownIntention.refused);
  });
  const isRefused = presence.shared?.rejected ?? false;
  useEffect(() => {
    if (isRefused) tellOfRefusal();
  }, [isRefused]);
  const line = useLakeLine(view, mode, placeKey, lit);
  const sessionEnding = useSessionEnding(presence, ended, invite);

  const selector: LakeModeSelectorProps = {
    mode,
    roomName: lakeRoom?.name ?? null,
    totalNow: presence.totalNow,
    selfLit: presence.countsSelf,
    appearance: profile && {
      name: displayAuraName(profile.aura, profile.hideName ? null : profile.customName),
      light: profile.aura.palette,
    },
    onChange: rooms.setLakeMode,
    onOpenRooms: () => sheet.open("list"),
    onOpenAppearance: () => sheet.open("appearance"),
  };
  // The selector is held back while the rooms are not discoverable, and the words against stopping
  // need both a lit light and at least one other person. What HomeLake publishes comes from here,
  // so a null takes the matching part off the home screen.
  return {
    selector: rooms.discoverable ? selector : null,
    roomPresets,
    sessionEnding,
    company: lit && around > 0 ? texts.stopWithOthers(around) : null,
    sheet: {
      request: sheet.request,
      isAllowed: isFocused,
      onDismiss: sheet.close,
      currentRoom: room,
      focusingWith: presence.state === "focus" ? around : null,
      onOpenHostOptions: openHostOptions,
      presetChoice: presetChoice < 0 ? null : presetChoice,
      // Null, or an index that no longer exists, empties the field. During a cycle the change is
      // also committed at once, after the draft has been written.
      onChoosePreset(index) {
        draft.write(index === null ? "" : (roomPresets[index] ?? ""));
        if (timer.isCycleInProgress) records.commitIntention();
      },
    } satisfies RoomsSheetProps,
    content:
      mode === "solo" || !placeKey
        ? null
        : {
            line,
            place: mode === "together" ? texts.lakeHome.together : null,
            roomName: lakeRoom?.name ?? null,
            onInvite: invite,
            layer: {
              mode,
              placeKey,
              view,
              self: {
                light: profile?.aura.palette ?? 0,
                lit,
                state: presence.state,
                intention: presence.shared,
              },
              entrance: presence.entrance,
              onEntranceShown: presence.presentEntrance,
              glowedPids: presence.glowedPids,
              onSendGlow: lit ? sendGlow : undefined,
              onHidePerson: hidePerson,
              onRequestsChanged: presence.refresh,
              onOpenHostOptions: openHostOptions,
            },
          },
  };
}
