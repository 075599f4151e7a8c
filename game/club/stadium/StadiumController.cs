namespace Vantrel.Game;

[Page(PageNames.Stadium, "Stadium", Icon.Stadium, Feature = Feature.Stadium)]
[InMenu(MenuPart.Club, 2, "TEAM_STADIUM_CLICKED")]
public sealed record ToStadium : Route;

/// <summary>The page of the manager's own stadium: its seats, its pitch, and the ticket sales of the latest matches.</summary>
public sealed class StadiumController : BaseController<StadiumView, ToStadium>
{
    StadiumPage data = new();

    /// <summary>The custom pitch that the manager chose last, kept for when the popup is opened again.</summary>
    CustomPitch wish = new();

    protected override void Start()
    {
        Wire(View.Ground.HelpButton, new ToGameManualCategory(ManualPart.Stadium));
        Wire(View.Pitch.HelpButton, new ToGameManualCategory(ManualPart.Pitch));
        View.Ground.AddSeatsButton.Pressed = AddSeats;
        View.Ground.LockedButton.Pressed = () => Wire(Show(new SeatsLockedView(data)).How, new ToGameManualCategory(ManualPart.Seats));
        View.Ground.NameButton.Pressed = Rename;
        View.Pitch.RelayButton.Pressed = RelayPitch;
        View.Pitch.CustomButton.Pressed = OrderPitch;
        FollowOwn(Look);
    }

    void Look() => Load(View, ApiHelper.StadiumPageUrl(), answer =>
    {
        data = answer;
        View.Show(data, Game.Manager.IsNewcomer);
    });

    void AddSeats()
    {
        var popup = Show(new AddSeatsView(data, Game.Manager.CurrentBalance));
        popup.BuildButton.Pressed = () => Run(async () =>
        {
            int seats = popup.SeatsToAdd;
            popup.Leave();
            if (seats == 0) return;
            string charge = $"You will be charged {Format.Money((long)seats * data.OneSeatCharge)} for the construction. Confirm order?";
            if (await Game.Dialogs.Confirms($"Add {Format.Number(seats)} Seats?", charge, no: "Not Now"))
                await Do(ApiHelper.GetAddSeats(seats), "");
        });
    }

    void Rename()
    {
        var popup = Show(new RenameStadiumView(data.Team.Stadium.Name, data.RenameCharge, Game.Manager.CurrentBalance));
        popup.RenameButton.Pressed = () => Run(async () =>
        {
            if (await Do(ApiHelper.GetRenameStadium(popup.NewName.Text), "Stadium's name has been changed")) popup.Leave();
        });
    }

    void RelayPitch() => Show(new RelayPitchView(data, Game.Manager.CurrentBalance)).Chosen = pitch => Run(async () =>
    {
        const string Question = "You have paid Glintcoins for it, and it would stay until the season ends.";
        bool hasOwn = data.Team.Stadium.PitchType == CustomPitch.Type;
        if (hasOwn && !await Game.Dialogs.Confirms("Give up your own pitch?", Question, "Give it up", "Keep it", loses: true)) return;
        await Do(ApiHelper.RelayPitch(pitch), "Your pitch will be relaid. Please wait for a few minutes");
    });

    void OrderPitch()
    {
        const int Day = 24 * 3600;
        int left = data.SecondsLeftForSeason > 0 ? data.SecondsLeftForSeason : data.DaysLeftForSeason * Day;
        var popup = Show(new CustomPitchView(data, left, wish));
        popup.Ended += () => wish = popup.Wish;
        popup.OrderButton.Pressed = () => Run(async () =>
        {
            var pitch = popup.Wish;
            if (await Do(ApiHelper.CreateCustomPitch(pitch.Batting, pitch.Seam, pitch.Spin), "", refused: Refuse)) popup.Leave();
        });

        void Refuse(ResponseDataModel answer) =>
            Game.OfferGlintcoins(answer, "CUSTOM_PITCH_FAILED_INSUFFICIENT_GLINTCOINS", "CustomPitch_popup_buy_button");
    }

    /// <summary>Sends a request that changes the stadium, then reloads the page. Returns whether the request succeeded.</summary>
    /// <param name="done">The message for success, used if the response has none.</param>
    async Task<bool> Do(Address<ResponseDataModel> address, string done, Action<ResponseDataModel>? refused = null)
    {
        if (await Request(address, refused: refused) is not { } answer) return false;
        if ((answer.Message is { Length: > 0 } said ? said : done) is { Length: > 0 } words) Game.Dialogs.ShowToast(words);
        Look();
        return true;
    }
}
