import still1 from "@assets/images/onboarding-story-1.jpg";
import still2 from "@assets/images/onboarding-story-2.jpg";
import still3 from "@assets/images/onboarding-story-3.jpg";

/** Each is the picture on which its beat's loop begins, and the film after that too. */
export const STORY_POSTERS = [still1, still2, still3] as const;
