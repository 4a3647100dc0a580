import { act } from '@testing-library/react-native';

/** Lets time go by, with all that React and promises do meanwhile. Needs fake timers. */
export const passTime = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
