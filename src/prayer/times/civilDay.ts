export interface CivilDay {
  year: number;
  /** From 1 to 12. */
  month: number;
  day: number;
}

/** Building a formatter is slow on a phone. */
const formatters = new Map<string, Intl.DateTimeFormat>();

function formatterFor(timeZone: string): Intl.DateTimeFormat {
  let formatter = formatters.get(timeZone);
  if (!formatter) {
    // This locale has the Gregorian calendar and Latin digits, whatever the device is set to.
    formatter = new Intl.DateTimeFormat("en-US", {
      timeZone,
      year: "numeric",
      month: "2-digit",
      day: "2-digit",
    });
    formatters.set(timeZone, formatter);
  }
  return formatter;
}

/** The date that the calendar shows in a time zone at an instant. */
export function civilDay(instant: number, timeZone: string): CivilDay {
  const [month = NaN, day = NaN, year = NaN] = formatterFor(timeZone).format(instant).split("/").map(Number);
  return { year, month, day };
}

export function validTimeZone(name: unknown): name is string {
  if (typeof name !== "string" || name.length > 100) return false;
  try {
    formatterFor(name).format(0);
    return true;
  } catch {
    return false;
  }
}
