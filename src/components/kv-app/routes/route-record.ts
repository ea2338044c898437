/** One path and the component that it shows. The paths of its children go on from it. */
export interface RouteRecord {
  /** Segments with ":name" for what the component gets as a property. Without a path the route only frames others. */
  path?: string;
  /** A tag, or the name of a tab inside the tab frame. */
  component: string;
  props?: Record<string, unknown>;
  children?: RouteRecord[];
}

/** A path that leads elsewhere. "/goals/*" stands for everything below "/goals", not for "/goals" itself. */
export interface RedirectRecord {
  from: string;
  to: string;
}

/** What the set of reachable pages depends on. */
export interface RouteInputs {
  /** The sign-in state is known. */
  authLoaded: boolean;
  isAuthenticated: boolean;
  /** What the account may do is known, a moment after the sign-in or, on a bad line, later. */
  areRightsKnown: boolean;
  /** The member's access stems from the time before there was anything free. Null until the access is known. */
  isBeforePaidOnly: boolean | null;
  /** The staff claim. */
  kavoraAdmin: boolean;
  orgPermission: string | null;
  orgAdmin: string[] | null;
  orgOwner: string[] | null;
  curriculumOnly: string[] | null;
  /** The partner whose sign-in was begun on this device. */
  oAuthInitiated: string | null;
}

export const route = (path: string, component: string, props?: Record<string, unknown>): RouteRecord =>
  props ? { path, component, props } : { path, component };
