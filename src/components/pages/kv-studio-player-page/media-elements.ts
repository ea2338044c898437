/*
 * Registers the custom elements of the vidstack player and gives Stencil's JSX the types of their
 * tags. The player page calls defineMediaElements while its own module loads, so the elements are
 * known before it first renders.
 */
import type { JSXBase } from '@stencil/core/internal';
import {
  defineCustomElement,
  MediaCaptionsElement,
  MediaControlsElement,
  MediaGestureElement,
  MediaPlayerElement,
  MediaProviderElement,
  MediaSliderChaptersElement,
  MediaSliderPreviewElement,
  MediaSliderValueElement,
  MediaTimeSliderElement,
  MediaVolumeSliderElement,
} from 'vidstack/elements';

type Attributes<Element = HTMLElement, Own = object> = JSXBase.HTMLAttributes<Element> & Own;

/**
 * Types only: it merges with Stencil's own JSX and registers nothing, so a new tag also needs its
 * class in the list below. A gesture must name both its event and its action, while the player's
 * own attributes are optional.
 */
declare module '@stencil/core' {
  export namespace JSX {
    interface IntrinsicElements {
      'media-player': Attributes<
        MediaPlayerElement,
        Partial<
          Pick<MediaPlayerElement, 'src' | 'autoPlay' | 'playsInline' | 'crossOrigin' | 'preferNativeHLS' | 'load'>
        >
      >;
      'media-provider': Attributes;
      'media-captions': Attributes;
      'media-controls': Attributes;
      'media-gesture': Attributes<HTMLElement, { event: string; action: string }>;
      'media-time-slider': Attributes;
      'media-volume-slider': Attributes;
      'media-slider-chapters': Attributes;
      'media-slider-preview': Attributes;
      'media-slider-value': Attributes;
    }
  }
}

/** The parts of the media player that a class needs. It is large: no other page may import this file. */
export function defineMediaElements(): void {
  for (const element of [
    MediaPlayerElement,
    MediaProviderElement,
    MediaCaptionsElement,
    MediaControlsElement,
    MediaGestureElement,
    MediaTimeSliderElement,
    MediaVolumeSliderElement,
    MediaSliderChaptersElement,
    MediaSliderPreviewElement,
    MediaSliderValueElement,
  ]) {
    defineCustomElement(element);
  }
}
