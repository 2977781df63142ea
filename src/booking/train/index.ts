export { TrainListItemComponent } from './list/train-list-item.component';
export { TrainResults } from './list/train-results';
export { TrainReserveService } from './train-reserve.service';
