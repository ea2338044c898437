import { doc, getDoc, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../global/cloud/firebase';
import { listenOrgAssignments } from '../global/organizations/assignments';
import type { Organization } from '../global/organizations/organization';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

/** Loads the organisation that is being administered. */
export const getOrg =
  (orgId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!firestoreDb) return;
    try {
      const found = await getDoc(doc(firestoreDb, 'organizations', orgId));
      const org = { ...(found.data() as Partial<Organization>), id: orgId };
      const error = found.exists() ? null : "org errored or doesn't exist";
      dispatch({ type: ActionType.SET_ORG, org, error });
    } catch (error) {
      dispatch({ type: ActionType.SET_ORG, org: { id: orgId }, error });
    }
  };

let stopAssignments: Unsubscribe | undefined;

/** Keeps the store's assignments equal to one organisation's, the last that was asked for. */
export const getOrgAssignments =
  (orgId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    stopAssignments?.();
    stopAssignments = listenOrgAssignments(orgId, (assignments) =>
      dispatch({ type: ActionType.SET_ORG_ASSIGNMENTS, assignments }),
    );
  };
