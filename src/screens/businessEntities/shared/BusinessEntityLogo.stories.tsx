/*
 * Lays out the logo square in its named sizes and palette colours, for checking them side by side.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, Row } from '@/catalogue/specimens';
import { BusinessEntityLogo } from './BusinessEntityLogo';
import { BUSINESS_ENTITY_COLORS } from './colors';
import { BUSINESS_ENTITY_LOGO_SIZES } from './constants';

export default { decorators: [inColumn()] } satisfies Meta;

/**
 * Each row shows the household, then the palette, then a square with no colour. The small row has
 * solid folders and the larger two outlined ones, because only its icon size of 12 is within the
 * limit.
 */
export const Gallery: StoryObj = {
  render: () => (
    <>
      {Object.values(BUSINESS_ENTITY_LOGO_SIZES).map(({ logo, icon }) => (
        <Row key={logo}>
          <BusinessEntityLogo emptyStateIconName="home-filled" size={logo} iconSize={icon} />
          {BUSINESS_ENTITY_COLORS.map(({ value }) => (
            <BusinessEntityLogo key={value} color={value} size={logo} iconSize={icon} />
          ))}
          <BusinessEntityLogo size={logo} iconSize={icon} />
        </Row>
      ))}
    </>
  ),
};
