// Angular's HTTP classes are only partly compiled, so they need the compiler when they are loaded.
import '@angular/compiler';
import '@shared/testing/monday-morning';
import '@shared/testing/patient-waiting';
