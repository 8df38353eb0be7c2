import { AbsentProvider } from "@/core/kit/absent";

export const QuranRadioProvider = AbsentProvider;
