/** A change of page: the paths left and entered. */
export interface RouteDetail {
  from: string | null;
  to: string;
}
