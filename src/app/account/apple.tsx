/*
 * Sends whoever lands on this callback route to the account page.
 */
import { Redirect } from "expo-router";

export default function AppleCallbackScreen() {
  return <Redirect href="/account" />;
}
