import { Redirect } from "expo-router";

export default function DevLakePresenceRoute() {
  return <Redirect href="/" />;
}
