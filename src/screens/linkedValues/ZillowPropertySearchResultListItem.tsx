/*
 * Maps a found property onto a ValueRow and reports a press with the property's own data.
 */
import { ValueRow } from './ValueRow';

interface Property {
  addressStreet: string;
  zestimate: number;
  zpid: string;
}

interface Props extends Property {
  addressCity: string;
  addressState: string;
  addressPostalCode: string;
  onPress: (property: Property) => void;
}

/**
 * The rest holds the place, used just for the detail line, as in "Larkhaven, OR 97123"; onPress
 * doesn't pass it on.
 */
export const ZillowPropertySearchResultListItem = ({ addressStreet, zestimate, zpid, onPress, ...place }: Props) => (
  <ValueRow
    value={zestimate}
    title={addressStreet}
    detail={`${place.addressCity}, ${place.addressState} ${place.addressPostalCode}`}
    onPress={() => onPress({ addressStreet, zestimate, zpid })}
  />
);
