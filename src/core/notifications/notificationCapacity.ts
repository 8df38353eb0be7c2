/** How many pending notifications each of their owners may hold; a device keeps only so many. */
export const LOCAL_NOTIFICATION_CAPACITY = {
  timer: 26,
  focusRoutine: 7,
  habits: 7,
  thoughtVault: 1,
  focusRooms: 3,
  cards: 7,
  planning: 12,
} as const;

/** Marks a prayer reminder, in the `scope` of its data. */
export const PRAYER_NOTIFICATION_SCOPE = "prayer-reminder-v1";
/** However many prayer reminders are pending, this many count against the others. */
export const PRAYER_NOTIFICATION_CAPACITY = 10;
/** Prayers announced ahead on Android. */
export const PRAYER_ANDROID_NOTIFICATION_HORIZON = 35;
