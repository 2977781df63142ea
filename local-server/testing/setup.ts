// Angular's HTTP classes come compiled only in part.
import '@angular/compiler';
import '@shared/testing/monday-morning';
import '@shared/testing/patient-waiting';
