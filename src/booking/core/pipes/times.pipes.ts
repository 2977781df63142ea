export { DurationTimePipe, WeekdayPipe } from '@ui/pipes/spans.pipes';
