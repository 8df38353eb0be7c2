/** Local notifications. Where the device has none, `supported` is false and nothing is ever asked or shown. */
export interface NotificationPermission {
  granted: boolean;
  canAskAgain: boolean;
  status: "granted" | "denied" | "undetermined";
}

export type NotificationImportance = "none" | "min" | "low" | "default" | "high" | "max";

export interface NotificationChannel {
  id: string;
  name: string;
  description?: string;
  importance: NotificationImportance;
  /** A file of `assets/sounds`, null for silence; absent for the system's own sound. */
  sound?: string | null;
  vibration?: readonly number[] | null;
  lockScreen?: "public" | "private" | "secret";
  badge?: boolean;
  audioUsage?: "notification" | "alarm";
}

export interface NotificationAction {
  id: string;
  title: string;
  opensApp: boolean;
  destructive?: boolean;
}

export interface NotificationContent {
  title: string;
  body?: string;
  subtitle?: string;
  data: Record<string, unknown>;
  category?: string;
  /** As in a channel; used where the device has no channels. */
  sound?: string | null;
  sticky?: boolean;
  color?: string;
  interruption?: "passive" | "active" | "timeSensitive";
}

/** Weekday as in `Date.getDay`: Sunday is 0. */
export type NotificationTrigger =
  | { kind: "now"; channelId?: string }
  | { kind: "date"; at: number; channelId?: string }
  | { kind: "interval"; seconds: number; repeats: boolean; channelId?: string }
  | { kind: "weekly"; weekday: number; hour: number; minute: number; channelId?: string }
  | { kind: "daily"; hour: number; minute: number; channelId?: string };

export interface ShownNotification {
  id: string;
  content: NotificationContent;
  /** When it was delivered, or will be; null when the device does not tell. */
  at: number | null;
}

export interface NotificationResponse {
  /** "default" for a tap on the notification itself. */
  actionId: string;
  notification: ShownNotification;
}

export interface NotificationPresentation {
  banner: boolean;
  list: boolean;
  sound: boolean;
  badge: boolean;
}

export interface NotificationService {
  readonly supported: boolean;
  permission(): Promise<NotificationPermission>;
  askPermission(): Promise<NotificationPermission>;
  createChannel(channel: NotificationChannel): Promise<void>;
  /** The importance the user left it; null when there is no such channel. */
  channelImportance(id: string): Promise<NotificationImportance | null>;
  deleteChannel(id: string): Promise<void>;
  setCategory(id: string, actions: readonly NotificationAction[]): Promise<void>;
  /** The same id replaces the earlier one; answers the id. */
  schedule(id: string, content: NotificationContent, trigger: NotificationTrigger): Promise<string>;
  scheduled(): Promise<ShownNotification[]>;
  cancel(id: string): Promise<void>;
  shown(): Promise<ShownNotification[]>;
  dismiss(id: string): Promise<void>;
  /** Decides how a notification appears that arrives while the app is in front. */
  setForegroundHandler(decide: (notification: ShownNotification) => Promise<NotificationPresentation>): void;
  onReceived(listener: (notification: ShownNotification) => void): () => void;
  onResponse(listener: (response: NotificationResponse) => void): () => void;
  /** The response that opened the app, until it is cleared. */
  lastResponse(): Promise<NotificationResponse | null>;
  clearLastResponse(): Promise<void>;
}
