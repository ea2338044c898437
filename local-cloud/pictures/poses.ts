/**
 * A body seen from the side, facing right. Every angle says where a part points from its joint, clockwise in degrees:
 * 0 is up, 90 ahead, 180 down. Near limbs come first, far limbs second.
 */
export interface Pose {
  /**
   * Points from the hip to the shoulder: 0 is upright, 90 level with the head ahead, and 268, as
   * in the bridge, nearly level with the head behind.
   */
  torso: number;
  /**
   * Points from the shoulder to the head, measured from up and not from the torso. Torso 34 with
   * head 12 leans the trunk but keeps the head nearly upright. The drawn head turns by the same
   * angle.
   */
  head: number;
  /**
   * The lower angle is measured from up as well, so a straight arm has two equal values. 172 and
   * 32, the end of the curl, let the upper arm hang and bring the hand up to the shoulder.
   */
  arms: [upper: number, lower: number, farUpper: number, farLower: number];
  /**
   * Shins follow the same rule. Feet have no angle here: jointsOf takes 84 off the shin's, so a
   * shin of 180 points the toes at 96, almost straight ahead.
   */
  legs: [thigh: number, shin: number, farThigh: number, farShin: number];
}

/** What a person holds or leans on. */
export type Prop = 'dumbbell' | 'kettlebell' | 'band' | 'chair' | 'ball' | 'none';

/** A movement goes from one pose to the other and back. */
export interface Movement {
  /**
   * Shown at progress 0, the first frame of an exercise.
   */
  from: Pose;
  /**
   * Shown at progress 1. A person alone in a workout picture is drawn in this pose too.
   */
  to: Pose;
  prop: Prop;
}

/**
 * Arms come before legs. Both are four numbers, so the compiler does not notice when they are
 * swapped.
 */
const pose = (torso: number, head: number, arms: Pose['arms'], legs: Pose['legs']): Pose => ({
  torso,
  head,
  arms,
  legs,
});
const move = (from: Pose, to: Pose, prop: Prop = 'none'): Movement => ({ from, to, prop });

/**
 * The legs differ by a few degrees so that the far one is not hidden behind the near one.
 */
const STANDING: Pose['legs'] = [177, 180, 183, 181];
const KNEELING: Pose['legs'] = [180, 268, 184, 270];
const stand = pose(0, 0, [172, 160, 188, 176], STANDING);
/**
 * Torso and legs point almost opposite ways, as 76 + 180 is 256, which gives one straight line
 * from shoulder to heel.
 */
const plank = pose(76, 72, [180, 180, 184, 182], [257, 257, 259, 259]);
const hands = pose(86, 84, [180, 180, 186, 184], KNEELING);
/**
 * Crossed legs: the near thigh points ahead with its shin back, and the far leg does the reverse.
 */
const seated = pose(0, 0, [150, 115, 200, 235], [100, 262, 258, 98]);

/**
 * These objects are shared, not copied. Changing a pose in place would alter later pictures, and
 * drawWorkout recognises sit by its reference.
 */
export const MOVEMENTS = {
  squat: move(pose(4, 0, [100, 92, 96, 88], STANDING), pose(34, 12, [84, 80, 80, 76], [98, 202, 102, 204])),
  wideSquat: move(
    pose(0, 0, [130, 50, 230, 310], [160, 172, 200, 188]),
    pose(0, 0, [120, 35, 240, 325], [112, 182, 248, 178]),
  ),
  lunge: move(stand, pose(0, 0, [150, 70, 155, 75], [96, 180, 192, 262])),
  kneelingLunge: move(
    pose(-4, 0, [160, 130, 165, 135], [92, 180, 186, 268]),
    pose(8, 4, [20, 12, 16, 8], [80, 186, 206, 268]),
  ),
  sideLunge: move(
    pose(0, 0, [150, 60, 210, 300], [170, 178, 190, 182]),
    pose(14, 6, [110, 60, 130, 70], [118, 186, 232, 230]),
  ),
  run: move(
    pose(10, 4, [215, 120, 140, 55], [112, 196, 200, 262]),
    pose(10, 4, [140, 55, 215, 120], [200, 262, 112, 196]),
  ),
  march: move(
    pose(0, 0, [200, 130, 150, 70], [84, 176, 182, 182]),
    pose(0, 0, [150, 70, 200, 130], [180, 182, 84, 176]),
  ),
  plank: move(plank, pose(80, 74, [180, 180, 184, 182], [262, 262, 264, 264])),
  pushUp: move(plank, pose(86, 80, [262, 176, 266, 180], [267, 267, 268, 268])),
  kneePushUp: move(
    pose(66, 66, [180, 180, 184, 182], [245, 300, 248, 302]),
    pose(80, 76, [258, 176, 262, 180], [258, 304, 260, 306]),
  ),
  climber: move(
    pose(78, 70, [180, 180, 184, 182], [128, 236, 258, 258]),
    pose(78, 70, [180, 180, 184, 182], [258, 258, 128, 236]),
  ),
  crawl: move(
    pose(82, 70, [170, 170, 196, 190], [150, 248, 176, 262]),
    pose(82, 70, [196, 190, 170, 170], [176, 262, 150, 248]),
  ),
  downwardDog: move(plank, pose(128, 148, [130, 130, 133, 133], [206, 206, 211, 211])),
  childsPose: move(
    pose(96, 104, [94, 92, 97, 95], [112, 268, 115, 270]),
    pose(88, 92, [98, 94, 101, 97], [116, 268, 119, 270]),
  ),
  cat: move(pose(84, 116, [178, 180, 184, 186], KNEELING), pose(88, 52, [182, 180, 188, 186], KNEELING)),
  birdDog: move(hands, pose(84, 80, [180, 180, 78, 78], [180, 268, 276, 276])),
  bridge: move(
    pose(268, 270, [94, 90, 92, 90], [46, 152, 50, 156]),
    pose(242, 264, [104, 92, 108, 92], [74, 176, 78, 178]),
  ),
  bicycle: move(
    pose(298, 312, [330, 214, 340, 224], [24, 112, 78, 82]),
    pose(298, 312, [340, 224, 330, 214], [78, 82, 24, 112]),
  ),
  superman: move(
    pose(88, 84, [92, 90, 92, 90], [270, 270, 271, 271]),
    pose(74, 62, [72, 68, 78, 74], [282, 284, 278, 280]),
  ),
  sidePlank: move(
    pose(70, 66, [176, 176, 30, 20], [250, 250, 252, 252]),
    pose(64, 60, [180, 180, 4, 0], [246, 246, 250, 250]),
  ),
  jumpingJack: move(
    pose(0, 0, [160, 165, 200, 195], [176, 180, 184, 180]),
    pose(0, 0, [42, 24, 318, 336], [150, 158, 210, 202]),
  ),
  punch: move(
    pose(4, 4, [150, 20, 130, 24], [158, 186, 206, 214]),
    pose(12, 6, [90, 90, 140, 18], [150, 186, 210, 222]),
  ),
  curl: move(pose(0, 0, [178, 168, 184, 174], STANDING), pose(0, 0, [172, 32, 178, 38], STANDING), 'dumbbell'),
  row: move(
    pose(58, 50, [184, 182, 188, 186], [164, 200, 168, 204]),
    pose(58, 50, [262, 182, 266, 186], [164, 200, 168, 204]),
    'dumbbell',
  ),
  dip: move(
    pose(0, 0, [196, 180, 200, 184], [96, 150, 100, 154]),
    pose(4, 0, [238, 178, 242, 182], [72, 152, 76, 156]),
    'chair',
  ),
  pullApart: move(pose(0, 0, [92, 90, 96, 94], STANDING), pose(0, 0, [92, 90, 268, 270], STANDING), 'band'),
  swing: move(
    pose(68, 54, [196, 200, 200, 204], [150, 206, 154, 210]),
    pose(2, 0, [96, 92, 100, 96], STANDING),
    'kettlebell',
  ),
  sideBend: move(
    pose(0, 0, [12, 4, 196, 150], [170, 176, 190, 184]),
    pose(20, 24, [34, 60, 200, 150], [170, 176, 190, 184]),
  ),
  forwardBend: move(pose(0, 0, [8, 4, 352, 356], STANDING), pose(136, 150, [178, 176, 184, 182], [176, 184, 180, 188])),
  armsWide: move(pose(0, 0, [120, 70, 240, 290], STANDING), pose(0, -8, [84, 76, 276, 284], STANDING)),
  armsUp: move(pose(0, 0, [100, 24, 260, 336], STANDING), pose(0, 0, [36, 14, 324, 346], STANDING)),
  windmill: move(
    pose(0, 0, [90, 90, 270, 270], [160, 168, 200, 192]),
    pose(72, 70, [190, 190, 10, 10], [160, 168, 200, 192]),
  ),
  forwardFold: move(pose(4, 0, [76, 80, 80, 84], [90, 90, 92, 92]), pose(62, 74, [98, 94, 102, 98], [90, 90, 92, 92])),
  warrior: move(
    pose(0, 0, [100, 100, 260, 260], [150, 180, 214, 214]),
    pose(0, 0, [90, 90, 270, 270], [108, 182, 236, 236]),
  ),
  tree: move(
    pose(0, 0, [90, 20, 270, 340], [126, 240, 182, 180]),
    pose(0, 0, [16, 350, 344, 10], [118, 246, 182, 180]),
  ),
  dance: move(
    pose(6, 4, [58, 20, 286, 326], [150, 188, 200, 212]),
    pose(-6, -4, [74, 34, 302, 340], [164, 176, 214, 184]),
  ),
  taiChi: move(
    pose(0, 0, [118, 62, 126, 96], [140, 190, 218, 190]),
    pose(4, 0, [92, 40, 150, 84], [128, 188, 224, 200]),
  ),
  calfRaise: move(
    pose(0, 0, [110, 84, 114, 88], [180, 180, 160, 244]),
    pose(0, 0, [104, 80, 108, 84], [178, 182, 156, 240]),
  ),
  seatedSideBend: move(seated, pose(24, 30, [36, 66, 200, 170], seated.legs)),
  sideCrunch: move(pose(0, 0, [60, 320, 300, 40], STANDING), pose(14, 10, [112, 350, 300, 40], [72, 168, 182, 180])),
  sit: move(seated, { ...seated, head: 6, torso: 2 }),
} satisfies Record<string, Movement>;

/**
 * MOVEMENTS uses satisfies instead of a type annotation, so this is the union of its actual keys,
 * and a misspelled name in the tables below does not compile.
 */
type MovementName = keyof typeof MOVEMENTS;

/** The first word found in a slug decides; several movements share a word's slugs among them. */
const MOVEMENTS_BY_WORD: [word: RegExp, names: MovementName[]][] = [
  [/^break$|^rest-break/, ['armsWide']],
  [/meditat|breath|scan|sleep|mindful|letting-go|calm/, ['sit']],
  [/side-plank/, ['sidePlank']],
  [/knee-push|push-up-on-knee/, ['kneePushUp']],
  [/push-up/, ['pushUp']],
  [/bicycle/, ['bicycle']],
  [/crunch/, ['sideCrunch']],
  [/on-floor/, ['seatedSideBend']],
  [/mountain|hiit|tabata/, ['climber']],
  [/plank|inch-worm/, ['plank']],
  [/burpee|jack|star-jump|frog|adventure/, ['jumpingJack']],
  [/bear|crawl/, ['crawl']],
  [/kettlebell/, ['swing']],
  [/curl|dumbbell/, ['curl']],
  [/row\b|advanced|stronger/, ['row', 'pushUp', 'curl']],
  [/dip\b/, ['dip']],
  [/band/, ['pullApart']],
  [/lateral|side-step/, ['sideLunge']],
  [/sumo|plie/, ['wideSquat']],
  [/calf|steady|barre/, ['calfRaise', 'tree']],
  [/squat|leg|glutes|strong-start/, ['squat', 'lunge', 'wideSquat']],
  [/hip-flexor|runners-stretch|deep-hip/, ['kneelingLunge']],
  [/lunge|prenatal|trimester/, ['lunge']],
  [/warrior|yoga/, ['warrior', 'tree', 'downwardDog']],
  [/downward/, ['downwardDog']],
  [/childs-pose|evening|wind-down/, ['childsPose']],
  [/cat-and-cow|lower-back|cycl|msk|back-/, ['cat', 'birdDog']],
  [/bird/, ['birdDog']],
  [/bridge|hip-raise|pelvic|natal|physical/, ['bridge']],
  [/core|pilates|abdominal/, ['bicycle', 'plank', 'sidePlank']],
  [/superman/, ['superman']],
  [/forward-fold|the-saw|foam|floor/, ['forwardFold']],
  [/box|jab|punch/, ['punch']],
  [/dance|cha-cha|grapevine|party|latin/, ['dance']],
  [/tai-chi|cloud|balance/, ['taiChi']],
  [/windmill/, ['windmill']],
  [/bend-and-reach/, ['forwardBend']],
  [/side-|stretch|desk|flexib|mobil/, ['sideBend', 'forwardBend', 'kneelingLunge']],
  [/clap|arm-rotation|superhero|power-circles/, ['armsUp']],
  [/arm|shoulder|chest|neck/, ['armsWide']],
  [/march|step|low-impact|beginner|walk/, ['march']],
  [/run|cardio|leaner|seven|sweat/, ['run', 'jumpingJack']],
];

/**
 * For slugs without a known word. drawExercise takes the first entry, so such an exercise is shown
 * as a run; the other pictures choose among all of them.
 */
const ANY_MOVEMENT: MovementName[] = [
  'run',
  'warrior',
  'squat',
  'lunge',
  'jumpingJack',
  'tree',
  'dance',
  'armsUp',
  'curl',
];

/**
 * Rows are tried from the top, so narrow words must stand above wide ones: "side-plank" would
 * match /plank/ too, but its own row comes first. pick has to return a whole number from 0 up to,
 * but without, the count, or the result is undefined.
 */
export function movementFor(slug: string, pick: (count: number) => number): Movement {
  const names = MOVEMENTS_BY_WORD.find(([word]) => word.test(slug))?.[1] ?? ANY_MOVEMENT;
  // pick is called even for a list of one, so a lot is used up whichever row matched.
  return MOVEMENTS[names[pick(names.length)]];
}

/** The pose on the way from the movement's start (0) to its end (1). */
export function poseAt({ from, to }: Movement, progress: number): Pose {
  const between = (a: number, b: number) => {
    // The shorter way round, from -180 up to, but without, 180. From 270 to 10 the difference is
    // -260; adding 540 gives 280, and taking off 180 leaves a turn of 100 clockwise instead of 260
    // back. The 540 also keeps the sum positive, since % keeps the sign of a negative number. An
    // exact half turn goes anticlockwise.
    const turn = ((((b - a) % 360) + 540) % 360) - 180;
    // May pass 360, as 270 + 100 does; sine, cosine and SVG rotation read 370 as 10.
    return a + turn * progress;
  };
  // map returns a plain number[], but keeps the length, so the cast back to the tuple holds.
  const all = <Angles extends number[]>(a: Angles, b: Angles) => a.map((angle, i) => between(angle, b[i])) as Angles;
  return {
    torso: between(from.torso, to.torso),
    head: between(from.head, to.head),
    arms: all(from.arms, to.arms),
    legs: all(from.legs, to.legs),
  };
}
