/** The joints that the body map shows and members can ask to spare. */
export const DEFAULT_CARE_AREAS = {
  ankleLeft: false,
  ankleRight: false,
  elbowLeft: false,
  elbowRight: false,
  footLeft: false,
  footRight: false,
  hipLeft: false,
  hipRight: false,
  kneeLeft: false,
  kneeRight: false,
  lowerBack: false,
  neck: false,
  shoulderLeft: false,
  shoulderRight: false,
  upperBack: false,
  wristLeft: false,
  wristRight: false,
};

export type CareArea = keyof typeof DEFAULT_CARE_AREAS;
