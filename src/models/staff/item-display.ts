/*
 * Models the display state of one item for one staff member. The defaults describe a hidden item
 * of type `DEFAULT` on the home page.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { DisplayItemType, EDisplayPlace, EDisplayState } from './staff.enums';

/** An item that a staff member has removed from a page. */
@Table(ModelRegistry.itemDisplay, 'display.ItemDisplay')
export class ItemDisplay extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /**
   * `type` tells what kind of item this id belongs to, for example 1 for an approval request.
   */
  @Field({ type: Types.STRING(50) }) hideItemId!: string;
  @Field({ type: Types.INTEGER, defaultValue: DisplayItemType.DEFAULT }) type!: DisplayItemType;
  /**
   * `HIDDEN` is 0, so a truthy value means that the item is shown.
   */
  @Field({ type: Types.INTEGER, defaultValue: EDisplayState.HIDDEN }) isDisplay!: EDisplayState;
  @Field({ type: Types.INTEGER, defaultValue: EDisplayPlace.HOME_PAGE }) displayPlace!: EDisplayPlace;
  @Field({ type: Types.UUID }) staffId!: string;

  @Create() static create: Creates<ItemDisplay>;
}
