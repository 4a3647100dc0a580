/*
 * Renders the hook over a mocked system picker, presses one option of its sheet and compares what
 * came of it. Callbacks and alerts all push a string into one array, so a wrong ending shows up as
 * readily as a missing one.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import * as picker from 'expo-image-picker';

import { showAlert } from '@/platform/alert';

import type { ActionSheetOption } from '../overlays/ActionSheet';
import { useImagePicker } from './useImagePicker';

jest.mock('expo-image-picker', () => ({
  getCameraPermissionsAsync: jest.fn(),
  requestCameraPermissionsAsync: jest.fn(),
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
}));
jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));

const CAMERA = 'Take a photo';
const LIBRARY = 'Select existing photos...';
const FAILED = 'Sorry, something went wrong. Please try again.';
const photos = (count: number) => ({ assets: Array.from({ length: count }, (_, index) => ({ uri: `photo${index}` })) });

// Each row gives the option, the picker's answer, the camera permission and the one outcome
// expected. Five photos under a limit of 3 must arrive as three, and two from the camera as the
// first alone.
test.each([
  [LIBRARY, photos(1), true, 'one: photo0 from gallery'],
  [LIBRARY, photos(5), true, 'several: 3'],
  [CAMERA, photos(2), true, 'one: photo0 from camera'],
  [LIBRARY, { canceled: true }, true, 'cancelled'],
  [LIBRARY, photos(0), true, FAILED],
  [CAMERA, new Error('No camera'), true, FAILED],
  [CAMERA, photos(1), false, 'Enable Camera Access'],
])('%s, case %#', async (title, answer, granted, outcome) => {
  const outcomes: string[] = [];
  // The rejection is made when the picker is called, not before, so it never exists without a
  // handler.
  const respond = () => (answer instanceof Error ? Promise.reject(answer) : Promise.resolve(answer));
  (picker.launchCameraAsync as jest.Mock).mockImplementation(respond);
  (picker.launchImageLibraryAsync as jest.Mock).mockImplementation(respond);
  (picker.getCameraPermissionsAsync as jest.Mock).mockResolvedValue({ granted });
  (picker.requestCameraPermissionsAsync as jest.Mock).mockResolvedValue({ granted });
  jest.mocked(showAlert).mockImplementation((alertTitle) => void outcomes.push(alertTitle));

  const { result } = await renderHook(() =>
    useImagePicker({
      selectionLimit: 3,
      onResponse: ({ uri, source }) => outcomes.push(`one: ${uri} from ${source}`),
      onMultiResponse: (images) => outcomes.push(`several: ${images.length}`),
      onCancel: () => outcomes.push('cancelled'),
    }),
  );
  // Calling the sheet as a plain function returns its element, whose options can be read without
  // opening anything.
  const options: ActionSheetOption[] = result.current[0]({}).props.options;
  options.find((option) => option.title === title)?.onPress?.();
  await waitFor(() => expect(outcomes).not.toEqual([]));

  expect(outcomes).toEqual([outcome]);
  // Each question of the system puts the app into the background, and so locks it.
  if (granted) expect(picker.requestCameraPermissionsAsync).not.toHaveBeenCalled();
});
