/** Front, back and further fields of the answer. A front with a gap in double braces makes a cloze card. */
export type ShelfCard = [front: string, back?: string, more?: object];

export interface ShelfPack {
  /** 4 for "cp-4". */
  number: number;
  title: string;
  /** Further fields of its summary, as the server names them. */
  summary?: { sectionId?: string; [field: string]: unknown };
  /** The cards under their chapters' titles. */
  chapters: Record<string, ShelfCard[]>;
  /** Titles of chapters that come without their cards. */
  withheld?: string[];
}
