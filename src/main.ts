import { importProvidersFrom } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '@app/app.component';
import { AppModule } from '@app/app.module';
import { keepDoubleTapsTogether } from '@app/navigation';
import { fetchFirstPage } from '@app/frames/first-page';

fetchFirstPage();
keepDoubleTapsTogether();
void bootstrapApplication(AppComponent, { providers: [importProvidersFrom(AppModule)] });
