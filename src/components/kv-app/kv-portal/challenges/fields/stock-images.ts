/*
 * Builds the list of stock picture addresses once, when the module loads. Names are turned into
 * addresses by contentImageUrl, with the numbered step pictures taken from 'challenges'. The image
 * page both draws its grid from this list and uses it to tell stock pictures from custom ones, so
 * a challenge whose picture is taken out of the list will show it as a custom address.
 */
import { integerRange } from '../../../../../global/utils/lists';
import { contentImageUrl } from '../../../../../global/workouts/images';

/**
 * Splits at runs of white space, so the line breaks and indentation of the long template count as
 * one separator. The text must not begin or end with white space, since that would add an empty
 * name.
 */
const workoutImages = (names: string) => names.split(/\s+/).map((name) => contentImageUrl(name));

/** The pictures on offer for a challenge, in the order shown. */
export const STOCK_CHALLENGE_IMAGES: readonly string[] = [
  ...workoutImages(`fit-in-5-minutes simple-daily-stretch-discover get-moving-without-sweating 5-minute-yoga-boost
    quick-hiit-of-strength standing-sweat-free-workout tabata-bodyweight-strength sports-soccer sports-basketball
    sports-softball sports-football golf-conditioning swimming-full-body-strength skiing-conditioning
    snowboarding-conditioning tennis-conditioning hockey-strength-conditioning sports-surfing sports-sailing
    hiit-for-athletes baseball-warm-up volleyball-conditioning before-you-ride-warm-up cycling-cool-down-stretch
    core-for-cyclists cycling-cross-training bodyweight-strength-for-cyclists small-equipments-strength-for-cyclists
    yoga-for-cyclists get-the-wiggles-out-for-kids animal-inspired-workout-for-kids stretch-it-out-for-kids
    jump-around-noisy-workout-for-kids stand-up-and-move-for-kids kids-yoga-for-kids quick-burst-energy-release-for-kids
    increase-flexibility-for-kids cardio-fun-for-kids full-body-strength-for-kids agility-for-kids
    strength-endurance-pyramid-for-kids upper-body-strength-for-kids lower-body-strength-for-kids
    conditioning-cardio-for-kids flexibility-and-balance-for-kids warm-up-for-kids cooldown-for-kids`),
  ...integerRange(1, 7).map((number) => contentImageUrl(`Step-Challenge-${number}`, 'challenges')),
  ...workoutImages('functional-mobility functional-super-set-discover hiit-it-harder-discover'),
];
