import type { Preview } from '@storybook/react-native';
import { globalDecorators } from '@/catalogue/globalDecorators';
import { globalLoaders } from '@/catalogue/globalLoaders';

const preview: Preview = {
  loaders: globalLoaders,
  decorators: globalDecorators,
  parameters: {
    controls: { expanded: true },
    options: { storySort: { order: ['qel', 'components', 'screens'] } },
  },
};
export default preview;
