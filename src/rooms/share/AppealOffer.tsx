import { useState } from "react";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { TonalButton } from "@/rooms/people/TonalButton";
import { appealTo } from "./appeal";

interface Props {
  /** The room that the user has tried to enter, as it was typed. */
  code: string | null;
  /** What the user reads of it. */
  message: string | null;
}

/** Stands beside the word that the user was put out of a room, and nowhere else. */
export function AppealOffer({ code: typed, message }: Props) {
  const code = normalizeRoomCode(typed ?? "");
  return code && message === focusRoomsStrings.errors.banned ? <Appeal code={code} key={code} /> : null;
}

function Appeal({ code }: { code: string }) {
  const [answer, setAnswer] = useState<{ text: string; isAnswered: boolean } | null>(null);
  const [isSending, setSending] = useState(false);
  async function send() {
    setSending(true);
    setAnswer(await appealTo(code));
    setSending(false);
  }
  return (
    <>
      <SheetNote isError={answer?.isAnswered === false}>{answer?.text ?? null}</SheetNote>
      {answer?.isAnswered ? null : (
        <TonalButton disabled={isSending} loading={isSending} onPress={() => void send()}>
          {focusRoomsStrings.appeal.send}
        </TonalButton>
      )}
    </>
  );
}
