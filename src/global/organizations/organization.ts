/** A customer organisation, organizations/{id}. */
export interface Organization {
  id: string | null;
  name: string | null;
  owner: string | null;
  totalActivatedRedemptions: number;
  totalRedemptionsLeft: number;
  totalAvailableRedemptions: number;
  editors: string[];
  adminSeatLimit: number;
  orgType: string | null;
}

export type AssignmentStatus = 'draft' | 'published' | 'ended';

/** Workouts that a teacher gives a class. */
export interface Assignment {
  assignmentId: string;
  status?: AssignmentStatus;
  /** "yyyy-MM-dd". */
  dueDate?: string;
  /** Slugs and custom workout ids; an empty list counts every activity. */
  workouts: string[];
  [field: string]: unknown;
}
