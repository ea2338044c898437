import type { ContentPlan } from '../../packages/kv-api';
import { resolveLocalMediaUrl } from '../cloud/device-services';
import { kvApi } from '../content/content-client';
import { assetsBaseUrl } from '../deployment/deployment';

/** A plan as its page shows it; `trainerImage` is an address here. Nothing when there is no such plan. */
export async function loadPlan(slug: string): Promise<ContentPlan | undefined> {
  const plan = await kvApi.plan.get(slug);
  const trainerImage = plan?.trainerImage;
  if (!trainerImage) return plan;
  const address = trainerImage.startsWith('https://')
    ? trainerImage
    : `${assetsBaseUrl}/images/trainers/${trainerImage}`;
  return { ...plan, trainerImage: await resolveLocalMediaUrl(address) };
}
