/*
 * Runs the stadium page, where the manager adds seats, renames the stadium and orders pitches.
 * Each Offer method opens a popup, whose button starts the matching request. All of these requests
 * go through ChangeStadium, which reports the result and reloads the page. The last answer is kept
 * in a field that the popups and the later steps read, so each reload also renews what they work
 * with.
 */
namespace Vantrel.Game;

[Page(PageNames.Stadium, "Stadium", Icon.Stadium, Feature = Feature.Stadium)]
[InMenu(MenuSection.Club, 2, "TEAM_STADIUM_CLICKED")]
public sealed record ToStadium : Route;

/// <summary>
/// The page of the manager's own stadium: its seats, its pitch, and the ticket sales of the latest matches.
/// </summary>
public sealed class StadiumController : BaseController<StadiumView, ToStadium>
{
    /// <summary>
    /// Starts as an empty page, so that the handlers have an object to read before the first
    /// answer. Each load replaces it as a whole.
    /// </summary>
    StadiumPage data = new();

    /// <summary>
    /// The custom pitch that the manager last chose, with which the popup starts when it is opened again.
    /// </summary>
    CustomPitch wish = new();

    protected override void OnStart()
    {
        Wire(View.Ground.HelpButton, new ToGameManualCategory(ManualTopic.Stadium));
        Wire(View.Pitch.HelpButton, new ToGameManualCategory(ManualTopic.Pitch));
        View.Ground.AddSeatsButton.Pressed = OfferSeats;
        View.Ground.LockedButton.Pressed = ExplainLockedSeats;
        View.Ground.NameButton.Pressed = OfferNewName;
        View.Pitch.RelayButton.Pressed = OfferPitches;
        View.Pitch.CustomButton.Pressed = OfferCustomPitch;
        AutoRefresh(Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetStadiumPage(), answer =>
        {
            // Stored before it's shown, so that the buttons work with the same data as the view.
            data = answer;
            View.Show(data, Game.Manager.IsNewcomer);
        });

    void ExplainLockedSeats()
    {
        var popup = Show(new SeatsLockedView(data));
        Wire(popup.ManualButton, new ToGameManualCategory(ManualTopic.Seats));
    }

    void OfferSeats()
    {
        var popup = Show(new AddSeatsView(data, Game.Manager.Money));
        popup.BuildButton.Pressed = () =>
            Run(async () =>
            {
                // The popup closes before the confirmation appears, so declining leads back to the
                // page. Its number of seats is still read afterwards, and 0 ends the order without
                // a question.
                popup.ClosePopup();
                if (popup.SeatsToAdd > 0)
                    await AddSeats(popup.SeatsToAdd);
            });
    }

    async Task AddSeats(int count)
    {
        // The cast comes before the multiplication, so that large orders don't overflow 32 bits:
        // 50,000 seats at 50,000 each cost 2,500,000,000, more than the int limit of
        // 2,147,483,647.
        string price = Format.Money((long)count * data.OneSeatCharge);
        bool isConfirmed = await Game.Dialogs.Confirm(
            $"Add {Format.Number(count)} seats?",
            $"You will be charged {price} for the construction. Confirm order?",
            no: "Not now"
        );
        // With the empty text, a toast appears only if the response brings its own message.
        if (isConfirmed)
            await ChangeStadium(ApiHelper.AddSeats(count), "");
    }

    void OfferNewName()
    {
        var popup = Show(new RenameStadiumView(data.Team.Stadium.Name, data.RenameCharge, Game.Manager.Money));
        popup.RenameButton.Pressed = () => Run(() => Rename(popup));
    }

    async Task Rename(RenameStadiumView popup)
    {
        var request = ApiHelper.RenameStadium(popup.NewName.Text);
        bool isRenamed = await ChangeStadium(request, "The stadium's name has been changed");
        // After a failure, the popup stays open and the manager can change the name and try again.
        if (isRenamed)
            popup.ClosePopup();
    }

    void OfferPitches()
    {
        var popup = Show(new RelayPitchView(data, Game.Manager.Money));
        popup.PitchChosen = pitchTypeId => Run(() => RelayPitch(pitchTypeId));
    }

    async Task RelayPitch(int pitchTypeId)
    {
        // Only a custom pitch needs a confirmation, because relaying replaces something the
        // manager has paid for. Other pitches are relaid at once.
        bool hasCustomPitch = data.Team.Stadium.PitchType == CustomPitch.Type;
        if (hasCustomPitch)
        {
            bool isConfirmed = await Game.Dialogs.Confirm(
                "Give up your own pitch?",
                "You've paid for it, and it lasts until the season ends.",
                "Give it up",
                "Keep it",
                loses: true
            );
            if (!isConfirmed)
                return;
        }
        await ChangeStadium(
            ApiHelper.RelayPitch(pitchTypeId),
            "Your pitch will be relaid. Please wait for a few minutes."
        );
    }

    void OfferCustomPitch()
    {
        const int SecondsPerDay = 24 * 3600;
        // The exact seconds are preferred. If they are 0 or less, whole days are converted
        // instead: 3 days give 3 * 86,400 = 259,200 seconds.
        int secondsLeft =
            data.SecondsLeftInSeason > 0 ? data.SecondsLeftInSeason : data.DaysLeftInSeason * SecondsPerDay;
        var popup = Show(new CustomPitchView(data, secondsLeft, wish));
        // Remembers the choice however the popup ends, even without an order. It's kept only in
        // this controller, and the next popup starts with it.
        popup.Ended += () => wish = popup.ChosenPitch;
        popup.OrderButton.Pressed = () => Run(() => OrderCustomPitch(popup));
    }

    async Task OrderCustomPitch(CustomPitchView popup)
    {
        var pitch = popup.ChosenPitch;
        var request = ApiHelper.CreateCustomPitch(pitch.Batting, pitch.Seam, pitch.Spin);
        // A refusal is passed to OfferGlintcoins, while the popup closes only after a successful
        // order.
        bool isOrdered = await ChangeStadium(request, "", refused: OfferGlintcoins);
        if (isOrdered)
            popup.ClosePopup();
    }

    void OfferGlintcoins(ApiResponse refusal) =>
        Game.OfferGlintcoins(refusal, "CUSTOM_PITCH_FAILED_INSUFFICIENT_GLINTCOINS", "CustomPitch_popup_buy_button");

    /// <summary>
    /// Sends a request that changes the stadium, then reloads the page. Returns whether the request succeeded.
    /// </summary>
    /// <param name="successMessage">The message to show on success if the response has none.</param>
    async Task<bool> ChangeStadium(
        ApiRequest<ApiResponse> request,
        string successMessage,
        Action<ApiResponse>? refused = null
    )
    {
        // No answer means failure: the page isn't reloaded, and the callers leave their popups
        // open.
        if (await Request(request, refused: refused) is not { } answer)
            return false;
        // The server's message takes precedence over the caller's. If both are empty, no toast is
        // shown.
        string message = string.IsNullOrEmpty(answer.Message) ? successMessage : answer.Message;
        if (message != "")
            Game.Dialogs.ShowToast(message);
        // The reload isn't awaited, so true means that the change was accepted, not that the new
        // data has arrived.
        Refresh();
        return true;
    }
}
