/*
 * Turns a reference to a category or merchant into a link that bears its current name and icon.
 * `EntityRenderer` picks a component by type, and that component looks the entity up by id. A
 * press opens the figure beside the name when filters came with it, and otherwise the entity's own
 * page. Whenever the type, the id or the entity is missing, the fallback text stands there and
 * cannot be pressed.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText, type QelTextProps } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { CategoryDetailContainerRoute } from '@/screens/categories/routes';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { MerchantDetailContainerRoute } from '@/screens/merchants/routes';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { useOpenFigure } from '@/screens/transactions/useOpenFigure';
import { cn } from '@/theme/classNames';
import { Common_GetMerchantEntityDocument, type TransactionFilterInput } from '@common/generated/graphql';

interface EntityProps {
  entityId: string;
  /** Of the figure beside it, which a press then opens. */
  filters?: TransactionFilterInput;
  /** Shown until the entity is known, and in place of one that is gone. */
  fallbackText: string;
  /**
   * A category's icon is drawn with this style too, so it keeps in step with the name.
   */
  textStyle: QelTextProps;
}

/**
 * The link is only as wide as its content, so the empty rest of a cell does not react. A long name
 * shrinks within the full width.
 */
const LINK = 'max-w-full flex-row items-center gap-xs self-start rounded-xs active:opacity-60 web:hover:opacity-80';

/**
 * Leaves room for the merchant logo, which is 16 wide.
 */
const ICON_WIDTH_PT = 18;

/** A name with the room for its icon, so that the names of a column stand under each other. */
function Name({ icon, textStyle, children }: Pick<EntityProps, 'textStyle'> & { icon?: ReactNode; children: string }) {
  return (
    <>
      <View className="items-center" style={{ width: ICON_WIDTH_PT }}>
        {icon}
      </View>
      <QelText {...textStyle} className={cn(textStyle.className, 'shrink')}>
        {children}
      </QelText>
    </>
  );
}

/**
 * No icon is passed, but `Name` still keeps its room, so this text lines up with the links above
 * and below.
 */
const Fallback = ({ fallbackText, textStyle }: Pick<EntityProps, 'fallbackText' | 'textStyle'>) => (
  <View className="max-w-full flex-row items-center gap-xs">
    <Name textStyle={textStyle}>{fallbackText}</Name>
  </View>
);

function CategoryEntityRenderer({ entityId, filters, fallbackText, textStyle }: EntityProps) {
  const { push } = useNavigation();
  const openFigure = useOpenFigure();
  // One request for all cells of a table.
  const category = useCategories({ fetchPolicy: 'cache-first' }).getCategory(entityId);
  // Covers both a list that is still loading and a category that is not in it. The return follows
  // the hooks, so their order stays the same once the name is known.
  if (!category) return <Fallback fallbackText={fallbackText} textStyle={textStyle} />;
  return (
    <QelPressable
      useMinimumArea
      role="link"
      className={LINK}
      onPress={() =>
        filters
          ? openFigure({ title: category.name, filters })
          : push(CategoryDetailContainerRoute, { categoryId: entityId })
      }
    >
      <Name textStyle={textStyle} icon={!!category.icon && <QelText {...textStyle}>{category.icon}</QelText>}>
        {category.name}
      </Name>
    </QelPressable>
  );
}

function MerchantEntityRenderer({ entityId, filters, fallbackText, textStyle }: EntityProps) {
  const { push } = useNavigation();
  const openFigure = useOpenFigure();
  // Merchants are asked for one by one, unlike categories: a table with ten different merchants
  // needs up to ten requests. One that is already cached is read from there.
  const { data } = useQuery(Common_GetMerchantEntityDocument, {
    variables: { id: entityId },
    fetchPolicy: 'cache-first',
  });
  const merchant = data?.merchant;
  // A failed request ends here as well, so the reader sees the text of the answer and no error.
  if (!merchant) return <Fallback fallbackText={fallbackText} textStyle={textStyle} />;
  return (
    <QelPressable
      useMinimumArea
      role="link"
      className={LINK}
      onPress={() =>
        filters
          ? openFigure({ title: merchant.name, filters })
          : push(MerchantDetailContainerRoute, { merchantId: entityId })
      }
    >
      <Name textStyle={textStyle} icon={!!merchant.logoUrl && <MerchantLogo url={merchant.logoUrl} size={16} />}>
        {merchant.name}
      </Name>
    </QelPressable>
  );
}

/** The entities that an answer may refer to, by their type. */
const ENTITY_RENDERERS = new Map([
  ['category', CategoryEntityRenderer],
  ['merchant', MerchantEntityRenderer],
]);

/** A category or a merchant as it is called now. A press opens it. */
export function EntityRenderer({
  entityType = '',
  entityId,
  ...props
}: Omit<EntityProps, 'entityId'> & { entityType?: string; entityId?: string }) {
  // The type comes with the answer and may be anything. A Map yields nothing for an unknown one,
  // whereas a plain object would also find inherited keys such as 'constructor'. Each type has a
  // component of its own, so only the hooks of the chosen one run.
  const Entity = ENTITY_RENDERERS.get(entityType);
  if (Entity && entityId) return <Entity {...props} entityId={entityId} />;
  return <Fallback {...props} />;
}
