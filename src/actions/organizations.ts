import type { Unsubscribe } from 'firebase/firestore';
import { attempt } from '../global/cloud/attempt';
import type { Failed } from '../global/cloud/listen-to';
import { subscribeOrgAssignments } from '../global/organizations/assignments';
import { isOrgRefused, subscribeOrganization } from '../global/organizations/organizations';
import { ActionType } from '../reducers/action-types';
import { refreshUserAuth } from './sign-in-sequence';
import type { Thunk } from './thunk';

/** The last that was asked for. The store holds the former one until this one answers. */
let wantedOrgId: string | undefined;
let stopOrg: (() => void) | undefined;
let stopAssignments: Unsubscribe | undefined;

/** Keeps the store's organisation equal to this one, the last that was asked for. Resolves with the first answer. */
export const getOrg =
  (orgId: string): Thunk<Promise<void>> =>
  (dispatch, getState) =>
    new Promise((resolve) => {
      stopOrg?.();
      wantedOrgId = orgId;
      if (getState().portal.org.id !== orgId) stopAssignments?.();
      const stop = subscribeOrganization(
        orgId,
        (org) => {
          dispatch({ type: ActionType.SET_ORG, org, error: null });
          resolve();
        },
        (error) => {
          // A lost network takes nothing away from pages that show the organisation already.
          const { org, orgError } = getState().portal;
          if (org.id !== orgId || orgError || isOrgRefused(error)) {
            dispatch({ type: ActionType.SET_ORG, org: { id: orgId }, error });
          }
          resolve();
        },
      );
      stopOrg = () => {
        stop?.();
        resolve();
      };
    });

/** Gets the organisation and renews the account's rights: a refusal counts only once they are fresh. */
export const openOrg =
  (orgId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const renewal = attempt('rights', () => dispatch(refreshUserAuth()));
    const isRefused = () => getState().portal.org.id === orgId && isOrgRefused(getState().portal.orgError);
    await dispatch(getOrg(orgId));
    if (!isRefused()) return;
    await renewal;
    if (isRefused()) await dispatch(getOrg(orgId));
  };

/** Ends the listeners of this organisation. It stays in the store. */
export const closeOrg =
  (orgId: string): Thunk =>
  () => {
    if (wantedOrgId !== orgId) return;
    stopOrg?.();
    stopAssignments?.();
  };

/** Keeps the store's assignments equal to one organisation's, the last that was asked for. */
export const getOrgAssignments =
  (orgId: string, failed?: Failed): Thunk<Promise<void>> =>
  (dispatch) =>
    new Promise((resolve) => {
      stopAssignments?.();
      stopAssignments = subscribeOrgAssignments(
        orgId,
        (assignments) => {
          dispatch({ type: ActionType.SET_ORG_ASSIGNMENTS, assignments });
          resolve();
        },
        (error) => {
          failed?.(error);
          resolve();
        },
      );
    });
