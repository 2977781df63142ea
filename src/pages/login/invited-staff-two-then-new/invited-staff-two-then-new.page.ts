/*
 * Creates an account for an invited person and adds it to the inviting company in one request. The
 * page depends on an earlier step: Invitations.proveMobile has stored the person, whose number and
 * ticket are read here once. Meanwhile recheck asks the server about the link again and leads away
 * from the page if the link is refused. After a successful registration, next opens the login
 * page.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { ESex } from '@api/model/enums';
import { randomAvatarColor } from '@models/staff/avatar-colors';
import { CheckMobile, CheckPassword, CheckUsername } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { NewRadioComponent } from '@widgets/choice/new-radio.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { Invitations, invitedPerson } from '../invitation';
import { invitedStaffTwoThenNewPage, loginPage } from '../pages';
import { PasswordEyeComponent } from '../password-eye.component';

/** An invited person without an account creates one and joins the company. */
@Component({
  selector: 'invited-staff-two-then-new-page',
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    NewRadioComponent,
    PasswordEyeComponent,
    PasswordFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './invited-staff-two-then-new.page.html',
})
export class InvitedStaffTwoThenNewPage {
  private readonly invitation = pageParams(invitedStaffTwoThenNewPage);
  private readonly stack = inject(PageStack);
  private readonly invitations = inject(Invitations);
  private readonly msgbox = inject(MsgboxService);
  protected readonly joining = new Tap({
    outcome: {
      at: '登录页',
      // Without an answer, it's unknown whether the account was created. Trying to log in settles
      // this, and the advice covers the case in which it wasn't.
      open: () => this.stack.push(loginPage),
      advice: '请先登录。如果登录不了，请重新打开邀请链接。',
    },
  });
  /**
   * Has to stand above form, because fields are initialized in order and form reads the number
   * from here. If no person is stored, the number starts empty.
   */
  private readonly invited = invitedPerson.get();

  /**
   * The sex starts undefined instead of with a default, so the user has to choose one before next
   * goes on.
   */
  readonly form = { mobile: this.invited?.mobile ?? '', pwd: '', name: '', sex: undefined as ESex | undefined };
  readonly sexes = [
    { name: '男', value: ESex.MALE },
    { name: '女', value: ESex.FEMALE },
  ];
  /** Despite the name, `true` hides the password. */
  isShowPwd = true;

  constructor() {
    // Not awaited, so the form can be filled in at once. If the link can't be checked because of a
    // server fault, the user stays here.
    void this.invitations.recheck(this.invitation, this.stack);
  }

  getStaffSex(sex: ESex): void {
    this.form.sex = sex;
  }

  changePwd(): void {
    this.isShowPwd = !this.isShowPwd;
  }

  /**
   * Stops at the first fault. Missing values come before the formats of name and password: with a
   * valid number, a malformed password and no name, the user is first asked for the name.
   */
  async next(): Promise<void> {
    const { mobile, pwd, name, sex } = this.form;
    const { msgbox } = this;
    if (!mobile) return msgbox.log('手机号不能为空');
    if (!CheckMobile(mobile)) return msgbox.log('手机号格式不正确');
    if (!pwd) return msgbox.log('密码不能为空');
    if (!name) return msgbox.log('姓名不能为空');
    if (!sex) return msgbox.log('性别不能为空');
    if (!CheckUsername(name)) return msgbox.log('姓名格式不符合要求，请重新输入');
    if (!CheckPassword(pwd)) return msgbox.log('密码格式应为6-20位字母或数字');
    await this.joining.run(async () => {
      // The form has no field for the colour, so one is picked at random for each attempt.
      const avatarColor = randomAvatarColor();
      // The ticket comes from the stored person, because it was issued when that person's number
      // was confirmed. If there is none, register sends an empty string.
      await this.invitations.register({ mobile, pwd, name, sex, avatarColor }, this.invitation, this.invited?.ticket);
      msgbox.log('注册成功');
      await this.stack.push(loginPage);
    });
  }
}
