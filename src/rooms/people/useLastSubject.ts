import { useState } from "react";

/** What a dialog is about; it keeps its words while it fades, after its subject has been cleared. */
export function useLastSubject<Subject>(subject: Subject | null): Subject | null {
  const [last, setLast] = useState(subject);
  if (subject !== null && subject !== last) setLast(subject);
  return subject ?? last;
}
