/*
 * Shows the photo picker with bundled pictures, or with none, instead of asking the network. Each
 * story swaps the list call on the shared unsplash object before it renders and puts it back
 * afterwards.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Asset } from 'expo-asset';
import { fn } from 'storybook/test';
import { BANKNOTES_IMAGE, COINS_IMAGE, TAX_FORMS_IMAGE } from '@/catalogue/images/sampleImages';
import { withModalContext } from '@/catalogue/withModalContext';
import { UnsplashImagePickerScreenRoute } from '../routes';
import { unsplash, type Photo } from './photoService';

const toPhoto = (id: string, name: string, image: number): Photo => {
  // The asset's own address serves as both sizes, so no download is needed.
  const { uri } = Asset.fromModule(image);
  return { id, user: { name }, urls: { small: uri, raw: uri }, links: { download_location: '' } };
};

const PHOTOS = [
  toPhoto('coins-with-plant', 'Robin Field', COINS_IMAGE),
  toPhoto('tax-forms-with-calculator', 'Sam Brook', TAX_FORMS_IMAGE),
  toPhoto('banknotes', 'Kim Shore', BANKNOTES_IMAGE),
];

/** Answers for the photo service while the story shows. */
const pretendPhotos = (photos: Photo[]) => () => {
  // Kept before the swap, since the clean-up has to restore this very function.
  const { listPhotos } = unsplash;
  unsplash.listPhotos = () => Promise.resolve(photos);
  // Storybook runs what beforeEach returns when the story is left. Otherwise the pretend photos
  // would stay for other users of the object.
  return () => void Object.assign(unsplash, { listPhotos });
};

const meta = {
  component: UnsplashImagePickerScreenRoute,
  decorators: [withModalContext],
  args: { onSelectPhoto: fn() },
} satisfies Meta<typeof UnsplashImagePickerScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { beforeEach: pretendPhotos(PHOTOS) };
export const NothingFound: Story = { beforeEach: pretendPhotos([]) };
