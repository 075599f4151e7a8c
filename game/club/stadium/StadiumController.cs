namespace Vantrel.Game;

[Page(PageNames.Stadium, "Stadium", Icon.Stadium, Feature = Feature.Stadium)]
[InMenu(MenuPart.Club, 2, "TEAM_STADIUM_CLICKED")]
public sealed record ToStadium : Way;

/// <summary>The manager's ground: what is built there, the pitch, and what the last matches have sold.</summary>
public sealed class StadiumController : BaseController<StadiumView, ToStadium>
{
    const int PitchCategory = 22, SeatsCategory = 11, StadiumCategory = 8;

    StadiumPage data = new();

    protected override void Start()
    {
        Wire(View.Ground.HelpButton, new ToGameManualCategory(StadiumCategory));
        Wire(View.Pitch.HelpButton, new ToGameManualCategory(PitchCategory));
        View.Ground.AddSeatsButton.Pressed = AddSeats;
        View.Ground.LockedButton.Pressed = () => Wire(Show(new SeatsLockedView(data)).How, new ToGameManualCategory(SeatsCategory));
        View.Ground.NameButton.Pressed = Rename;
        View.Pitch.RelayButton.Pressed = RelayPitch;
        View.Pitch.CustomButton.Pressed = OrderPitch;
        Look();
    }

    void Look() => Load<StadiumPage>(View, ApiHelper.StadiumPageUrl(), answer =>
    {
        data = answer;
        View.Show(data, Game.Manager.IsNewcomer);
    });

    void AddSeats()
    {
        var popup = Show(new AddSeatsView(data));
        popup.BuildButton.Pressed = () =>
        {
            int seats = popup.SeatsToAdd;
            popup.Leave();
            if (seats == 0) return;
            Game.Dialogs.ShowConfirmationDialog(
                $"Add {seats} Seats?", $"You will be charged {AppHelper.FormatMoney((long)seats * data.OneSeatCharge)} for the construction. Confirm order?",
                "Yes", "Not Now", () => Run(() => Do(ApiHelper.GetAddSeats(seats), [new("seats_to_add", $"{seats}")], "")), null);
        };
    }

    void Rename()
    {
        var popup = Show(new RenameStadiumView(data.Team.Stadium.Name, data.RenameCharge));
        popup.RenameButton.Pressed = () => Run(async () =>
        {
            if (await Do(ApiHelper.GetRenameStadium(), [new("new_name", popup.NewName.Text)], "Stadium's name has been changed")) popup.Leave();
        });
    }

    void RelayPitch()
    {
        if (!data.CanRelayPitch)
        {
            Game.Dialogs.ShowToast(data.CannotRelayPitchReason);
            return;
        }
        Show(new RelayPitchView(data.PitchTypes, data.RelayPitchCharge)).Chosen = pitch => Run(
            () => Do(ApiHelper.RelayPitch(), [new("new_pitch_type_id", $"{pitch}")], "Your pitch will be relaid. Please wait for a few minutes"));
    }

    void OrderPitch()
    {
        if (!data.CanCreateCustomPitch)
        {
            Game.Dialogs.ShowToast(data.CannotCreateCustomPitchReason);
            return;
        }
        var popup = Show(new CustomPitchView(data.CustomPitchCreditsCost, data.DaysLeftForSeason));
        popup.OrderButton.Pressed = () => Run(async () =>
        {
            System.Collections.Generic.KeyValuePair<string, string>[] form =
                [new("batting", $"{popup.Batting.Value:0}"), new("seam", $"{popup.Seam.Value:0}"), new("spin", $"{popup.Spin.Value:0}")];
            if (await Do(ApiHelper.CreateCustomPitch(), form, "", refused: Refuse)) popup.Leave();
        });

        void Refuse(ResponseDataModel answer) =>
            Game.OfferGlintcoins(answer, "CUSTOM_PITCH_FAILED_INSUFFICIENT_GLINTCOINS", "CustomPitch_popup_buy_button");
    }

    /// <summary>Has something done at the ground, and shows it as it is then.</summary>
    /// <param name="done">Said when the server has agreed, if it says nothing itself.</param>
    async Task<bool> Do(
        Address address, IEnumerable<System.Collections.Generic.KeyValuePair<string, string>> form, string done, Action<ResponseDataModel>? refused = null)
    {
        if (await Request<ResponseDataModel>(address, form, refused: refused) is not { } answer) return false;
        if ((answer.Message is { Length: > 0 } said ? said : done) is { Length: > 0 } words) Game.Dialogs.ShowToast(words);
        Look();
        return true;
    }
}
