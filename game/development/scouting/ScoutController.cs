namespace Vantrel.Game;

[Page(PageNames.Scout, "Youth scout", Icon.Binoculars, Feature = Feature.YouthScout)]
[InMenu(MenuPart.Club, 6, "PLAYERS_SCOUT_CLICKED")]
public sealed record ToScout : Way;

/// <summary>The youth scout: a shirt calls a young player, whom the manager signs or sells. Until he has decided, the page shows nothing else.</summary>
public sealed class ScoutController : BaseController<ScoutingView, ToScout>
{
    const int ManualCategory = 17, MemberChapter = 2, EnoughStars = 5;

    ScoutPageData page = new();

    protected override void Start()
    {
        View.ScoutButton.Pressed = () => Run(Ask);
        View.Preferences.Pressed = ChooseWishes;
        Wire(View.HelpButton, new ToGameManualCategory(ManualCategory));
        Look();
    }

    protected override void ShownAgain() => Look();

    void Look() => Load(View, ApiHelper.YouthScoutPageUrl(), data =>
    {
        page = data;
        Log("VISITED_SCOUT_PAGE");
        View.Show(page);
        if (page.YouthScoutData.WaitingRecruitedPlayers is [var waiting, ..]) Run(() => Meet(waiting));
        else Teach(DevelopmentLessons.Scout, View);
    });

    /// <summary>What others want to know of managers of some levels only.</summary>
    void Log(string what)
    {
        const int First = 6, Last = 7;
        if (page.TrackAllUsers || Game.Manager.ManagerLevel is First or Last) Game.Events.Log(what);
    }

    async Task Ask()
    {
        var level = View.Level;
        string jersey = page.JerseysData.Find(shirts => shirts.JerseyLevel == level.Level)?.JerseyName ?? "";
        string question = level.Stars >= EnoughStars ? $"This will use your {jersey} Jersey.\nAre you sure you want to scout this player?"
            : "You have not collected enough points yet, so the quality of your player will be poor.\nAre you sure you want to continue?";
        if (await Game.Dialogs.Confirms("Call a young player?", question)) await Scout(level);
    }

    async Task Scout(ScoutPlayersData level)
    {
        Log($"YS_SCOUT_CLICKED_HAS_JERSEY__POINTS_{level.ScoutPoints}__LEVEL_{level.ScoutLevelName}");
        if (await Request(ApiHelper.PullScoutPlayerUrl(level.Level)) is not { } answer) return;
        await View.Call();
        await Meet(answer.NewRecruit);
    }

    /// <summary>He comes out, and the manager decides. Whoever leaves him standing there leaves the page.</summary>
    async Task Meet(YouthScoutPlayer recruit)
    {
        var meeting = new RecruitView(recruit, recruit.ScoutLevel) { Play = Game.Audio.PlayOneShot, CanSell = true };
        bool isDecided = false;
        meeting.SignButton.Cost = (Currency.Money, AppHelper.FormatMoney(recruit.SigningBonus));
        meeting.SignButton.Pressed = () => Run(async () =>
        {
            Log("YS_SIGN_CLICKED");
            if (await Decide(ApiHelper.SignYouthPlayerUrl(recruit.Id))) await meeting.Welcome(Game.Shirt);
        });
        meeting.SellButton.Pressed = () => Run(async () =>
        {
            Log("YS_RELEASE_CLICKED");
            if (await Decide(ApiHelper.SellThePlayerBackToTheSystem(recruit.Id))) await meeting.SendHome();
        });
        meeting.GreatButton.Pressed = meeting.Leave;
        await Show(meeting).Left();
        if (isDecided) Look();
        else if (Game.Frame?.GoBack() != true) Game.Go(new ToHome());

        async Task<bool> Decide(Address<ScoutSignInPlayerModel> address) => isDecided = await Request(address) != null;
    }

    void ChooseWishes()
    {
        if (!page.YouthScoutData.CanSelectRegionAndPreferences)
        {
            Game.Events.LogPurchase("CORVY_SCOUT_REGION_CLICKED");
            var offer = Show(new MemberOnlyPopup(
                "Youth scout", "Is your Scout getting you the wrong type of player, or do you need a player from a particular country?", MemberChapter, "New Scout"));
            Wire(offer.Membership, new ToMemberFeatures(MemberChapter, ""));
            return;
        }
        var wishes = Show(new ScoutingPreferencesView());
        wishes.Show(page.YouthScoutData);
        wishes.SaveButton.Pressed = () => Run(async () =>
        {
            if (wishes.Country is not { } country || wishes.Home is not { } home)
            {
                Game.Dialogs.ShowToast("Please select a country First");
                return;
            }
            if (await Request(ApiHelper.SaveScoutPreferencesUrl(wishes.Bowls, wishes.Bats, country.Id, home.Id)) is not { } answer) return;
            wishes.Leave();
            Game.Dialogs.ShowToast(answer.Message ?? "");
            Look();
        });
    }
}
