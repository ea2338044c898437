type AdPixel = (command: 'track', event: string, data?: Record<string, unknown>) => void;

declare global {
  interface Window {
    /** The advertising pixel, on pages into which a deployment put it. */
    fbq?: AdPixel;
  }
}

export function trackPixelRegistration() {
  window.fbq?.('track', 'CompleteRegistration');
}

export function trackPixelAddToCart(plan?: { price?: string; currency?: string; purchaseID?: string }) {
  if (plan) window.fbq?.('track', 'AddToCart', order(plan.price, plan.currency, plan.purchaseID));
}

export function trackPixelPurchase(price: string, currency: string, productId: string) {
  window.fbq?.('track', 'Purchase', order(price, currency, productId));
}

const order = (price?: string, currency?: string, productId?: string) => ({
  value: priceValue(price),
  order_quantity: 1,
  currency,
  line_items: [{ product_id: productId }],
});

/** The number of a price such as "$9.99"; null for a text without one. */
export function priceValue(price?: string): number | null {
  const digits = price?.replace('$', '').trim();
  const value = Number(digits);
  return digits && !Number.isNaN(value) ? value : null;
}
