/*
 * Builds the slides of the onboarding tour from a fixed list of texts and picture heights. The
 * list is turned into carousel pages on each call, and the address of a picture comes from the
 * slide's place in the list. Texts and pictures are therefore tied together by order alone.
 */
import type { CarouselPage } from '@/components/kit/motion/PagedCarousel';
import { STATIC_ASSETS_BASE_URL } from '@common/constants/urls';

/**
 * The first entry, index 0, gets `onboarding-tour-1.png`. Inserting or moving a slide shifts the
 * picture numbers of those after it, while each height stays with its text.
 */
const SLIDES = [
  {
    title: 'See all your money in one place',
    subtitle:
      "Quorvan's intuitive dashboard brings all of your accounts into one view, giving you a complete picture of your finances.",
    height: 350,
  },
  {
    title: 'Make the most of your cash flow',
    subtitle:
      'Analyze your spending and saving habits, create a budget, and make a plan to reach your financial goals faster.',
    height: 355,
  },
  {
    title: 'See into your financial future',
    subtitle:
      "Use Quorvan to predict when you'll hit your goals, and see how changes to your budget affect your finances over time.",
    height: 328,
  },
  {
    title: 'Keep the big picture in view',
    subtitle:
      "Track your goals and create a budget to achieve them. If you get off track, no problem! We'll help you get back on track when life happens.",
    height: 254,
  },
  {
    title: 'No ads, always private and secure',
    subtitle:
      "Quorvan uses bank-level security, and never stores your financial credentials. We'll also never show you ads, ever.",
    height: 296,
  },
];

/** The tour's slides, as `PagedCarousel` takes them. A picture's height is in points. */
export const ONBOARDING_TOUR_STEPS = () =>
  SLIDES.map(({ title, subtitle, height }, index) => ({
    title,
    subtitle,
    image: { url: `${STATIC_ASSETS_BASE_URL}/onboarding/v2/onboarding-tour-${index + 1}.png`, height },
  })) satisfies CarouselPage[];
