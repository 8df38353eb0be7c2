/*
 * Declares the commands that set up, run and end the focus timer. timer.configure changes an idle
 * timer and can start it in the same step through enabled, while the others act on the timer as it
 * stands and need few arguments or none. Only timer.end has the policy confirm.
 */
import { inGroup, type CommandNote } from "./commandDeclaration";
import { RECIPE } from "./sharedArguments";

/**
 * Breaks fall between rounds, hence rounds-1 in the budget sum: two rounds of 25 with a break of 5
 * and a final break of 15 need 25*2 + 5*1 + 15 = 70 minutes. Each min and max covers one argument
 * alone, so the rule about the sum can only stand in the summary. In args, the required minutes
 * must follow the RECIPE spread, or the optional version would replace it.
 */
export const TIMER_COMMANDS = inGroup("timer", {
  "timer.configure": {
    policy: "direct",
    summary:
      "Set the idle timer recipe, optional intention/start; never a running timer. May offer alone as planning.create says. N minutes AVAILABLE means budgetMinutes=N: minutes*rounds+breakMinutes*(rounds-1)+longBreakMinutes MUST fit N (40 focus+5 final break fits45; continuous45 uses longBreakMinutes=0). Set focus to N means minutes=N,budgetMinutes=null. Combine intention/setup/start in one action when requested.",
    args: {
      ...RECIPE,
      minutes: { ...RECIPE.minutes, required: true },
      scope: {
        meaning: "Where the recipe applies.",
        required: true,
        options: {
          session: "This session only (use unless a lasting default is explicitly requested).",
          global: "Also saves it as the default timer.",
        },
      },
      text: { meaning: "Optional session intention." },
      budgetMinutes: {
        meaning: "Total minutes the user has available, when they said so.",
        min: 1,
        max: 1440,
      },
      enabled: { meaning: "true only when the user asked to start after setup." },
    },
  },
  "timer.start": {
    policy: "direct",
    summary: "Start the idle timer as configured.",
    args: {},
  },
  "timer.pause": {
    policy: "direct",
    summary: "Pause the running timer.",
    args: {},
  },
  "timer.resume": {
    policy: "direct",
    summary: "Resume the paused timer.",
    args: {},
  },
  "timer.end": {
    policy: "confirm",
    summary: "End the running or paused session. Only on an explicit request.",
    args: {},
  },
  "timer.extend": {
    policy: "direct",
    summary: "Add minutes to the running focus.",
    args: { minutes: { meaning: "Minutes to add.", required: true, min: 1, max: 120 } },
  },
  "timer.intention": {
    policy: "direct",
    summary:
      "Write the focus intention box before or during focus, including a paused focus; keeps elapsed time and does not restart the timer. Not available during breaks: explain it works in the focus phase. May be offered alone as a suggestion, as planning.create says.",
    args: {
      text: {
        meaning:
          'Intention: concrete action, object and amount in the user’s language (e.g. "Read 10 pages of chapter three"); no "I plan to"/"I will focus on" preface or explanation. Empty string only to clear explicitly.',
      },
    },
  },
});

/**
 * Configuring and starting in two steps would run into this rule, which is why timer.configure
 * takes the intention and the start along.
 */
export const TIMER_NOTES: CommandNote = {
  group: "timer",
  text: "Use one timer action per plan; a second edit to the same timer is stopped because its state changed. These affect the phone, not an independent Watch session.",
};
