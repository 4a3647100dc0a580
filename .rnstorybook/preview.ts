import type { Preview } from '@storybook/react-native';
import { globalDecorators } from '@/catalogue/globalDecorators';
import { loadFonts } from '@/theme/fonts';

const preview: Preview = {
  loaders: [() => loadFonts()],
  decorators: globalDecorators,
  parameters: {
    controls: { expanded: true },
    options: { storySort: { order: ['qel', 'components', 'screens'] } },
  },
};
export default preview;
