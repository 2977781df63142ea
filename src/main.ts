import { importProvidersFrom } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '@app/app.component';
import { AppModule } from '@app/app.module';
import { fetchFirstPage } from '@app/frames/first-page';

fetchFirstPage();
void bootstrapApplication(AppComponent, { providers: [importProvidersFrom(AppModule)] });
