/*
 * Loads the manager's settings into a popup with a dialling code, a number and an email address,
 * then stores them or records that the manager skipped them. Both buttons end in SendDetails,
 * which logs, closes and confirms only when an answer arrives. A refusal goes to OnRefused, which
 * leads the manager back to the field to correct.
 */
namespace Vantrel.Game;

[Page(PageNames.ContactDetails, "Contact details", Icon.Phone, Placement = PagePlacement.Popup)]
public sealed record ToContactDetails : Route;

/// <summary>
/// Lets the manager enter, change or remove the contact details that are shown to the people who run the server.
/// </summary>
public sealed class ContactController : BaseController<ContactView, ToContactDetails>
{
    protected override void OnStart()
    {
        View.SendButton.Pressed = () =>
        {
            // Logs the press itself, whatever the server says. The event for success follows in
            // SendDetails, so the two can differ in number.
            Game.Events.LogSalesEvent("USER_CONTACT_CLICKED_ON_SUBMIT_BUTTON");
            Run(StoreDetails);
        };
        View.SkipButton.Pressed = () => Run(SkipDetails);
        Load(View, ApiHelper.GetSettings(), ShowDetails);
    }

    void ShowDetails(SettingsData data)
    {
        View.Show(data.ContactDetails ?? new(), data.UserFields.Email);
        // Joins the three fields, so that an edit to any one changes the text. This comes after
        // Show, so the loaded values are already in place when the check is set up.
        Game.Dialogs.ConfirmDiscarding(View, "You haven't sent them yet.", () =>
            $"{View.Code.Text} {View.Number.Text} {View.Email.Text}"
        );
    }

    Task StoreDetails()
    {
        var request = ApiHelper.StoreUserContactDetails(
            Game.Manager.UserId,
            View.Code.Text,
            View.Number.Text,
            View.Email.Address
        );
        return SendDetails(request, "USER_CONTACT_DETAILS_SEND");
    }

    Task SkipDetails() => SendDetails(ApiHelper.SkipContactDetails(), "USER_CONTACT_DETAILS_SKIPPED");

    /// <param name="successEvent">The event to log if the server accepts the details.</param>
    async Task SendDetails(ApiRequest<ApiResponse> request, string successEvent)
    {
        // Without an answer the method ends early: the popup stays open with its input, and no
        // success is logged.
        var answer = await Request(request, refused: OnRefused);
        if (answer == null)
            return;
        Game.Events.LogSalesEvent(successEvent);
        Close();
        Game.Dialogs.ShowToast(answer);
    }

    /// <summary>
    /// Shows why the server has refused the details, keeps the input, and moves the focus to the field with the error.
    /// </summary>
    void OnRefused(ApiResponse answer)
    {
        Game.Dialogs.ShowToast(answer);
        // The message above is shown for every refusal. Only these two statuses point to a field;
        // with others the focus stays where it is.
        switch (answer.Status)
        {
            case ResponseStatus.EmailRefused:
                FocusWrongField(View.Email, "USER_CONTACT_Invalid_Email_ID");
                break;
            case ResponseStatus.PhoneNumberRefused:
                FocusWrongField(View.Number, "USER_CONTACT_valid_for_India");
                break;
        }

        void FocusWrongField(TextField field, string eventName)
        {
            Game.Events.LogSalesEvent(eventName);
            RootView.Screen!.Focus.Set(field);
        }
    }
}

/// <summary>
/// Holds the input fields and buttons as public members that exist before the contents are built,
/// so the controller can set their actions at once. Show has to run after loading to fill them and
/// to decide whether skipping is offered.
/// </summary>
public sealed class ContactView : LoadedPopup
{
    public readonly TextField Code = new("Code", Icon.Earth) { Width = 210 };
    public readonly TextField Number = new("Mobile number", Icon.Phone)
    {
        AutoFocus = true,
        Grow = 1,
        MaxLength = TextLimits.PhoneNumber,
    };
    public readonly EmailField Email = new();
    public readonly Button SkipButton = new("Skip", ButtonKind.Secondary) { Grow = 1 };
    public readonly Button SendButton = new("Send") { Icon = Icon.Send, Grow = 1 };

    public ContactView()
        : base("How can we reach you?") => FitsContents = true;

    protected override Node BuildContents()
    {
        var explanation = new Paragraph(
            "Only the people who run this server can see this. They need it to give you a new password, for example. You can change or remove it "
                + "in the settings, under Privacy.",
            TextStyles.Body.WithColor(Palette.Muted)
        )
        {
            MaxLines = 5,
        };
        var phone = new Row { Gap = Space.Small, Children = [Code, Number] };
        var buttons = new Row { Gap = Space.Medium, Children = [SkipButton, SendButton] };
        return new Column { Gap = Space.Medium, Children = [explanation, phone, Email, buttons] };
    }

    /// <param name="loginEmail">The address that the manager logs in with. It is suggested if there are no contact
    /// details yet.</param>
    public void Show(ContactDetails contact, string loginEmail)
    {
        // The dialling code doesn't count: with a code but neither number nor email, the manager
        // can still skip and gets the login address suggested.
        bool hasDetails = contact.MobileNumber != "" || contact.Email != "";
        SkipButton.Active = !hasDetails;
        Code.Text = contact.DiallingCode;
        Number.Text = contact.MobileNumber;
        // If only a number is stored, the email stays empty. Suggesting the login address here
        // would add it to details that the manager had left without one.
        Email.Text = hasDetails ? contact.Email : loginEmail;
    }
}
