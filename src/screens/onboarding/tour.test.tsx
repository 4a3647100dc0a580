/*
 * Draws the tour in the real carousel, turns one page by keyboard and checks that the text follows
 * and that no two slides share a picture.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { PagedCarousel } from '@/components/kit/motion/PagedCarousel';
import { renderWithApp } from '@test/renderWithApp';
import { ONBOARDING_TOUR_STEPS } from './tour';

test('the tour turns from slide to slide, each with its own picture', async () => {
  const slides = ONBOARDING_TOUR_STEPS();
  await renderWithApp(<PagedCarousel pages={slides} />);
  expect(screen.getByText('See all your money in one place')).toBeOnTheScreen();

  // The label holds the number of slides, so adding one changes it.
  await fireEvent(screen.getByLabelText('Page 1 of 5'), 'keyDown', { nativeEvent: { key: 'ArrowRight' } });
  expect(screen.getByText('Make the most of your cash flow')).toBeOnTheScreen();
  // A repeated address would shrink the set below five.
  expect(new Set(slides.map(({ image }) => image.url)).size).toBe(5);
});
