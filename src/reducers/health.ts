/** Health flags of earlier versions. Nothing changes them; a start moves them into the health-integration store. */
export interface HealthState {
  healthWriteEnabled: boolean;
  healthReadEnabled: boolean;
  healthWriteAuthorized: boolean;
  healthReadAuthorized: boolean;
  healthAvailable: boolean;
}

export const initialHealthState = (): HealthState => ({
  healthWriteEnabled: false,
  healthReadEnabled: false,
  healthWriteAuthorized: false,
  healthReadAuthorized: false,
  healthAvailable: false,
});

export const healthReducer = (state = initialHealthState()): HealthState => state;
