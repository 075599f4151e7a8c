namespace Vantrel.Game;

[Page(PageNames.Scout, "Youth scout", Icon.Binoculars, Feature = Feature.YouthScout)]
[InMenu(MenuPart.Club, 6, "PLAYERS_SCOUT_CLICKED")]
public sealed record ToScout(bool ShowPoints = false, bool ShowWorld = false) : Route;

/// <summary>The page of the youth scout. While a recruit waits for the manager's decision, the page shows only him.</summary>
public sealed partial class ScoutController : BaseController<ScoutingView, ToScout>
{
    const int MemberChapter = 2;

    YouthScoutPage page = new();
    RecruitDesk? met;
    bool isFinding;

    protected override void Start()
    {
        View.Jerseys.ScoutButton.Pressed = () => Run(AskForJersey);
        View.Jerseys.ScoutButton.Denied = () => Log($"YS_SCOUT_CLICKED_DOESNOT_HAVE_JERSEY__{Told(View.Jerseys.Level)}");
        View.Jerseys.Looked = level => Log($"{level.ScoutLevelName.ToLowerInvariant()}_player_card_info_clicked");
        foreach (var line in View.Preferences) line.Pressed = ChooseWishes;
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Scout));
        StartTrips();
        View.Ways.Chosen = Args.ShowPoints ? ScoutingView.ByPoints : Args.ShowWorld ? ScoutingView.Abroad : ScoutingView.ByJerseys;
        // a season's end or a kit can bring jerseys and points
        Follow(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            if (!isFinding) Look();
        });
    }

    protected override void ShownAgain() => Look();

    void Look()
    {
        Load(View.Ways[ScoutingView.ByJerseys], ApiHelper.YouthScoutPageUrl(), data =>
        {
            Log("VISITED_SCOUT_PAGE");
            if (Show(data)) Teach(DevelopmentLessons.Scout, View);
        });
        Load(View.Ways[ScoutingView.ByPoints], ApiHelper.YouthScoutPageUrl(), data =>
        {
            if (Show(data)) Teach(DevelopmentLessons.ScoutPoints, View.Points);
        });
        // preferences and the price of ending the rest are the same for all tabs, but only the response for the other two has them
        Load(View.Ways[ScoutingView.Abroad], ApiHelper.ScoutPlayerPageUrl(), ShowWorld, complete: async _ =>
        {
            if (await Request(ApiHelper.YouthScoutPageUrl(), quiet: true) is { } data) Keep(data);
        });
    }

    /// <returns>Whether no recruit is waiting.</returns>
    bool Show(YouthScoutPage data)
    {
        Keep(data);
        return !Meets(data.YouthScoutData.WaitingRecruitedPlayers);
    }

    void Keep(YouthScoutPage data)
    {
        page = data;
        View.Jerseys.Show(data);
        ShowPoints();
        View.Map.PriceOfWaking = data.YouthScoutData.CreditsRequiredForRecruitCoolDownBypass;
        View.Map.Preferences.Show(data.YouthScoutData, abroad: true);
    }

    bool Meets(List<YouthScoutPlayer>? waiting)
    {
        if (waiting is not [var first, ..]) return false;
        Run(() => Meet(first));
        return true;
    }

    /// <summary>Logs an event. Unless the server asks for all managers, only those of certain levels are logged.</summary>
    void Log(string what)
    {
        const int First = 6, Last = 7;
        if (page.TrackAllUsers || Game.Manager.ManagerLevel is First or Last) Game.Events.Log(what);
    }

    static string Told(ScoutPlayersData level) => $"POINTS_{level.ScoutPoints}__LEVEL_{level.ScoutLevelName}";

    async Task AskForJersey()
    {
        var level = View.Jerseys.Level;
        string jersey = page.JerseysData.Find(shirts => shirts.JerseyLevel == level.Level)?.JerseyName ?? "";
        bool isEarly = level.Stars < ScoutPlayersData.EnoughStars;
        string points = level.ScoutPoints > 0 ? $" and {Quantity.Of(level.ScoutPoints, "talent point")}" : "";
        string use = $"This will use your {jersey} Jersey{points}.";
        string question = isEarly
            ? $"You have not collected enough points yet, so the quality of your player will be poor.\n{use} Are you sure you want to continue?"
            : $"{use}\nAre you sure you want to scout this player?";
        if (!await Game.Dialogs.Confirms("Call a young player?", question, loses: isEarly)) return;
        Log($"YS_SCOUT_CLICKED_HAS_JERSEY__{Told(level)}");
        await Find(ApiHelper.PullScoutPlayerUrl(level.Level, 0), _ => View.Jerseys.Call());
    }

    /// <param name="coming">The animation that plays before the recruit is shown.</param>
    async Task Find(Address<RecruitPlayerData> address, Func<RecruitPlayerData, Task>? coming = null)
    {
        isFinding = true;
        var answer = await Request(address);
        if (answer != null && coming != null) await coming(answer);
        isFinding = false;
        if (answer != null) await Meet(answer.NewRecruit);
        // the request may have been refused because a recruit is waiting already
        else Look();
    }

    /// <summary>Presents a recruit for the manager to decide about. If the manager leaves without a decision, the page is left as well.</summary>
    async Task Meet(YouthScoutPlayer recruit)
    {
        if (met != null)
        {
            met.Offer(recruit);
            return;
        }
        var desk = met = new(this, recruit, Log);
        await desk.Meet();
        met = null;
        if (!desk.IsDecided) LeadBack();
        else if (desk.Next is { } next) Game.Go(next);
        else
        {
            Look();
            if (desk.Done != "") Game.Dialogs.ShowToast($"Congratulations! {desk.Done}");
        }
    }

    void ChooseWishes()
    {
        var wishes = Show(new ScoutingPreferencesView(Game.Dice));
        wishes.Refused = OfferMembership;
        wishes.MembershipButton.Pressed = () => OfferMembership("REGION");
        wishes.Show(page.YouthScoutData, abroad: View.Ways.Chosen == ScoutingView.Abroad);
        Game.Dialogs.Guard(
            wishes, "He only looks for them when you save it.",
            () => $"{wishes.Type} {wishes.Bats} {wishes.Bowls} {wishes.Country?.Id} {wishes.Home?.Id}");
        wishes.SaveButton.Pressed = () => Run(async () =>
        {
            var address = ApiHelper.SaveScoutPreferencesUrl(wishes.Type, wishes.Bowls, wishes.Bats, wishes.Country?.Id ?? 0, wishes.Home?.Id ?? 0);
            if (await Request(address) is not { } answer) return;
            wishes.Leave();
            Game.Dialogs.ShowToast(answer);
            Look();
        });
    }

    /// <param name="choice">The preference that the manager tried to change, as named in the event log.</param>
    void OfferMembership(string choice)
    {
        Game.Events.LogPurchase($"CORVY_SCOUT_{choice}_CLICKED");
        var offer = Show(new MemberOnlyPopup(
            "Youth scout", "Is your Scout getting you the wrong type of player, or do you need a player from a particular country?", MemberChapter,
            "New Scout"));
        Wire(offer.Membership, new ToMemberFeatures(MemberChapter, ""));
    }
}
