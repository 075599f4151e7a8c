namespace Vantrel.Game;

[Page(PageNames.Stadium, "Stadium", Icon.Stadium, Feature = Feature.Stadium)]
[InMenu(MenuSection.Club, 2, "TEAM_STADIUM_CLICKED")]
public sealed record ToStadium : Route;

/// <summary>
/// The page of the manager's own stadium: its seats, its pitch, and the ticket sales of the latest matches.
/// </summary>
public sealed class StadiumController : BaseController<StadiumView, ToStadium>
{
    StadiumPage data = new();

    /// <summary>
    /// The custom pitch that the manager last chose, with which the popup starts when it is opened again.
    /// </summary>
    CustomPitch wish = new();

    protected override void OnStart()
    {
        Wire(View.Ground.HelpButton, new ToGameManualCategory(ManualTopic.Stadium));
        Wire(View.Pitch.HelpButton, new ToGameManualCategory(ManualTopic.Pitch));
        View.Ground.AddSeatsButton.Pressed = AddSeats;
        View.Ground.LockedButton.Pressed = () =>
            Wire(Show(new SeatsLockedView(data)).ManualButton, new ToGameManualCategory(ManualTopic.Seats));
        View.Ground.NameButton.Pressed = Rename;
        View.Pitch.RelayButton.Pressed = RelayPitch;
        View.Pitch.CustomButton.Pressed = OrderPitch;
        AutoRefresh(Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetStadiumPage(), answer =>
        {
            data = answer;
            View.Show(data, Game.Manager.IsNewcomer);
        });

    void AddSeats()
    {
        var popup = Show(new AddSeatsView(data, Game.Manager.Money));
        popup.BuildButton.Pressed = () =>
            Run(async () =>
            {
                int seats = popup.SeatsToAdd;
                popup.ClosePopup();
                if (seats == 0)
                    return;
                string charge =
                    $"You will be charged {Format.Money((long)seats * data.OneSeatCharge)} for the construction. Confirm order?";
                if (await Game.Dialogs.Confirm($"Add {Format.Number(seats)} seats?", charge, no: "Not now"))
                    await ChangeStadium(ApiHelper.AddSeats(seats), "");
            });
    }

    void Rename()
    {
        var popup = Show(new RenameStadiumView(data.Team.Stadium.Name, data.RenameCharge, Game.Manager.Money));
        popup.RenameButton.Pressed = () =>
            Run(async () =>
            {
                if (
                    await ChangeStadium(
                        ApiHelper.RenameStadium(popup.NewName.Text),
                        "The stadium's name has been changed"
                    )
                )
                    popup.ClosePopup();
            });
    }

    void RelayPitch() =>
        Show(new RelayPitchView(data, Game.Manager.Money)).PitchChosen = pitch =>
            Run(async () =>
            {
                const string Question = "You paid Glintcoins for it, and it lasts until the season ends.";
                bool hasOwn = data.Team.Stadium.PitchType == CustomPitch.Type;
                if (
                    hasOwn
                    && !await Game.Dialogs.Confirm(
                        "Give up your own pitch?",
                        Question,
                        "Give it up",
                        "Keep it",
                        loses: true
                    )
                )
                    return;
                await ChangeStadium(
                    ApiHelper.RelayPitch(pitch),
                    "Your pitch will be relaid. Please wait for a few minutes."
                );
            });

    void OrderPitch()
    {
        const int Day = 24 * 3600;
        int left = data.SecondsLeftInSeason > 0 ? data.SecondsLeftInSeason : data.DaysLeftInSeason * Day;
        var popup = Show(new CustomPitchView(data, left, wish));
        popup.Ended += () => wish = popup.ChosenPitch;
        popup.OrderButton.Pressed = () =>
            Run(async () =>
            {
                var pitch = popup.ChosenPitch;
                if (
                    await ChangeStadium(
                        ApiHelper.CreateCustomPitch(pitch.Batting, pitch.Seam, pitch.Spin),
                        "",
                        refused: Refuse
                    )
                )
                    popup.ClosePopup();
            });

        void Refuse(ApiResponse answer) =>
            Game.OfferGlintcoins(answer, "CUSTOM_PITCH_FAILED_INSUFFICIENT_GLINTCOINS", "CustomPitch_popup_buy_button");
    }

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
        if (await Request(request, refused: refused) is not { } answer)
            return false;
        if ((answer.Message is { Length: > 0 } said ? said : successMessage) is { Length: > 0 } words)
            Game.Dialogs.ShowToast(words);
        Refresh();
        return true;
    }
}
