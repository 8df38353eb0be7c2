/*
 * Takes the plans that beats and the end of a call bring, has each accepted once, and sends its
 * receipt until it gets through. A `Delivery` per call and plan id remembers how far it has come,
 * so a repeated plan either does nothing or just sends its feedback again. The work runs through
 * one queue, in which the user's later decisions also take their turn.
 */
import { parsePlan } from "@/chat/plans/parsePlan";
import { PlanRefusal } from "@/chat/plans/planRefusal";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { WylaError } from "@/companion/client/wylaError";
import { createQueue } from "@/core/async/queue";
import { asFields, asString, type Fields } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";
import {
  acceptVoicePlan,
  bareReceipt,
  type Feedback,
  feedbackOn,
  type PlanNeighbours,
} from "./acceptVoicePlan";
import { askSession, type Call, PLAN_EXPECTED_MS } from "./call";

const REMEMBERED_PLANS = 240;
const texts = appStrings.smartWyla.control;

interface Delivery {
  call: Call;
  planId: string;
  isQueued: boolean;
  isAccepted: boolean;
  /** Until it has got through. */
  feedback: Feedback | null;
}

export type VoicePlans = ReturnType<typeof createVoicePlans>;

/** The service repeats a plan until it has its feedback. Each is accepted once, and one after another. */
export function createVoicePlans(neighbours: PlanNeighbours) {
  const { core } = neighbours;
  const deliveries: Delivery[] = [];
  const inTurn = createQueue();

  // Turns failures into receipts, so the service hears of them too: a `PlanRefusal` means that the
  // plan is invalid, other errors leave the outcome uncertain.
  async function accept(call: Call, received: Fields): Promise<Feedback> {
    call.plansAtWork += 1;
    try {
      return await acceptVoicePlan(
        neighbours,
        call,
        parsePlan(received),
        asString(received.sourceText) ?? "",
      );
    } catch (error) {
      core.record(error, "execute");
      const outcome =
        error instanceof PlanRefusal
          ? { status: "unavailable", detail: "invalid" }
          : { status: "failed", detail: "uncertain" };
      return bareReceipt({ planId: received.id, ...outcome }, received.intent === "lookup");
    } finally {
      call.plansAtWork -= 1;
    }
  }

  async function sendFeedback(delivery: Delivery): Promise<void> {
    const { call, planId, feedback } = delivery;
    // Taken out first and put back only after a failure worth repeating. The service's next
    // delivery of the plan then triggers the new attempt, as there is no timer for it.
    delivery.feedback = null;
    if (!feedback || call.isOver.get()) return;
    try {
      await askSession(call, "feedback", { planId, ...feedback });
    } catch (error) {
      if (call.isOver.get()) return;
      core.record(error, "feedback");
      const isFinal = error instanceof WylaError && ["session_missing", "invalid"].includes(error.code);
      if (!isFinal) delivery.feedback = feedback;
      core.set({ notice: isFinal ? texts.failed : texts.feedbackPending });
      return;
    }
    if (core.state.get().notice === texts.feedbackPending) core.set({ notice: null });
  }

  function deliveryOf(call: Call, planId: string): Delivery {
    const known = deliveries.find((delivery) => delivery.call === call && delivery.planId === planId);
    if (known) return known;
    deliveries.push({ call, planId, isQueued: false, isAccepted: false, feedback: null });
    // Drops the oldest beyond 240. A dropped plan that came again would count as new.
    if (deliveries.length > REMEMBERED_PLANS) deliveries.shift();
    return deliveries.at(-1)!;
  }

  return {
    deliver(call: Call, plans: readonly unknown[]): void {
      for (const plan of plans) {
        const received = asFields(plan) ?? {};
        if (typeof received.id !== "string" || !/^[\w-]{1,100}$/.test(received.id)) {
          core.record(new PlanRefusal("invalid_plan"), "execute");
          continue;
        }
        const delivery = deliveryOf(call, received.id);
        // Skips a plan that is waiting or running, and one whose receipt has got through. What
        // passes is new or has feedback left to send.
        if (delivery.isQueued || (delivery.isAccepted && !delivery.feedback)) continue;
        delivery.isQueued = true;
        void inTurn(async () => {
          // On a repeat the plan isn't run again; the stored feedback is sent as it is.
          if (!delivery.isAccepted) delivery.feedback = await accept(call, received);
          delivery.isAccepted = true;
          await sendFeedback(delivery);
          delivery.isQueued = false;
        });
      }
    },

    /** Tells the call that brought the plan, if it still runs, what the user has decided. */
    reportDecision(plan: WylaPlan, text: string): void {
      // The latest delivery counts, since another call may have brought a plan with the same id
      // before.
      const delivery = deliveries.findLast(({ planId }) => planId === plan.id);
      if (!delivery || delivery.call.isOver.get()) return;
      delivery.call.workingUntil = core.now() + PLAN_EXPECTED_MS;
      inTurn(async () => {
        delivery.feedback = await feedbackOn(delivery.call, plan, text);
        await sendFeedback(delivery);
      }).catch((error: unknown) => core.record(error, "feedback"));
    },
  };
}
