namespace Vantrel.Game;

/// <param name="Id">The cup that a notice is about, or 0 if none. The page then opens with the cup's current stage, not with the tips.</param>
/// <param name="OpenSquadTab">Whether to open the tab on which the manager enters a squad.</param>
[Page(PageNames.YouthCup, "Youth Cup", Icon.Sprout, Feature = Feature.U20Cup, Tab = Tab.Tournament)]
[InMenu(MenuPart.Compete, 2, "COMPETITION_U20_CLICKED")]
public sealed record ToU20Cup(int Id = 0, bool OpenSquadTab = false) : Route;

/// <summary>The page of the cup for players under 20: tips, the cup's progress, and the squad for the next one.</summary>
public sealed class YouthCupController : CupController<YouthCupView, ToU20Cup>
{
    const string Introduced = "show_u20Cup_FirstTimeinfographic";

    YouthCupData cup = new();
    List<CupStage> rounds = [];

    protected override void Start()
    {
        Wire(View.RulesButton, new ToGameManualCategory(ManualPart.YouthCup));
        Wire(View.Squad.ScoutButton, new ToScout());
        View.IntroButton.Pressed = () => Show(new YouthCupIntro());
        View.Tips.Opened = id => Game.Go(new ToMatch(id));
        View.Tips.SendButton.Pressed = () => Run(SendTips);
        View.Tips.TimeHasCome = Look;
        View.Tips.Unsent = KeepUnsent(() => View.Tips.Unsent, "youth_tips");
        View.Squad.Unsent = KeepUnsent(() => View.Squad.Unsent, "youth_squad");
        View.Groups.Opened = id => Game.Go(new ToU20Group(id));
        View.Groups.Range.Changed += LookAtGroups;
        View.Knockouts.Rounds.Changed += LookAtRound;
        View.Squad.RegisterButton.Pressed = () => Run(SendSquad);
        View.Squad.WithdrawButton.Pressed = () => Run(Withdraw);
        if (IsFirstTime(Introduced)) Show(new YouthCupIntro());
        base.Start();
    }

    protected override void Look() => Load(View, ApiHelper.GetYouthCupActivity(), Show);

    void Show(YouthCupData data)
    {
        bool isFirst = cup.YouthCup.Id == 0, isNewCup = data.YouthCup.Id != cup.YouthCup.Id, isNewRound = data.YouthCup.Stage.Id != cup.YouthCup.Stage.Id;
        cup = data;
        View.Show(cup, OwnTeam);
        View.Match.TimeHasCome = cup.TimeLeft > 0 || cup.CurrentlyPlayingMatch.TimeLeft > 0 ? Look : null;
        View.Match.Button.Pressed = () =>
        {
            if (cup.CurrentlyPlayingMatch.Id > 0) Game.Go(new ToMatch(cup.CurrentlyPlayingMatch.Id));
            else View.Views.Choose(YouthCupView.OfSquad);
        };
        Load(View.Views[YouthCupView.OfTips], ApiHelper.GetYouthCupPredictor(), poll => Run(() => ShowTips(poll)), refused: ShowNoPoll);
        if (isFirst && Args.OpenSquadTab && cup.RegistrationAllowed) View.Views.Choose(YouthCupView.OfSquad);
        if (cup.RegistrationAllowed)
            Load(View.Views[YouthCupView.OfSquad], ApiHelper.GetYouthCupRegistration(), squad => View.Squad.Show(squad, squad.YouthCup.Id != cup.YouthCup.Id));
        rounds = cup.Stages.FindAll(stage => !stage.IsGroup && stage.Name != "PLAYOFF");
        if (rounds.Count == 0)
        {
            foreach (int tab in new[] { YouthCupView.OfGroups, YouthCupView.OfKnockouts, YouthCupView.OfAllStars })
                View.Views[tab].ShowInstead($"The first draw is still to come, {cup.YouthCup.RegistrationEndsAt}.", sign: Icon.Sprout);
            return;
        }
        if (isFirst && Args.Id > 0 && Args.Id == cup.YouthCup.Id)
            View.Views.Choose(cup.YouthCup.Stage.IsGroup ? YouthCupView.OfGroups : YouthCupView.OfKnockouts);
        LookAtGroups(View.Groups.Range.Chosen);
        // a round that the manager is looking at stays open when the next one begins
        bool looks = View.Views.Chosen == YouthCupView.OfKnockouts;
        int seen = isNewCup || isNewRound && !looks ? RoundOfNow() : View.Knockouts.Rounds.Chosen;
        View.Knockouts.Rounds.Show(CupLook.Youth, [.. rounds.Select(round => round.GetHeading().Replace('-', ' '))]);
        View.Knockouts.Rounds.Choose(seen);
        LookAtAllStars();
    }

    /// <summary>Returns the index of the current knockout round: the first one before the knockouts, the last one after the cup.</summary>
    int RoundOfNow()
    {
        int now = rounds.FindIndex(round => round.Id == cup.YouthCup.Stage.Id);
        return now >= 0 ? now : cup.YouthCup.PreviousStageId >= rounds[^1].Id ? rounds.Count - 1 : 0;
    }

    /// <summary>Shows that there is nothing to tip between two cups. Other errors are shown in place of the tips.</summary>
    void ShowNoPoll(ResponseDataModel answer)
    {
        if (answer.GetErrorMessage() != Refusals.NoPoll) return;
        View.Views[YouthCupView.OfTips].ShowContents();
        Run(() => ShowTips(new()));
    }

    async Task ShowTips(YouthCupPredictorData poll)
    {
        View.Show(poll);
        if (await Request(ApiHelper.GetPredictorLeaderboard(), quiet: true) is not { } board) return;
        View.Views[YouthCupView.OfTips].Renew(() => View.Tips.Show(board, Game.Manager.UserId));
    }

    void LookAtGroups(int range)
    {
        int start = Math.Max(0, range) * YouthGroups.AtOnce;
        Load(View.Views[YouthCupView.OfGroups], ApiHelper.GetYouthCupGroups(cup.YouthCup.Id, start + 1, start + YouthGroups.AtOnce), groups =>
        {
            View.Groups.Show(groups);
            View.Groups.OwnButton.Pressed = () => Game.Go(new ToU20Group(groups.UserCupGroupId));
        });
    }

    void LookAtRound(int number)
    {
        var round = rounds[number];
        Load(View.Views[YouthCupView.OfKnockouts], ApiHelper.GetYouthCupKnockoutStage(cup.YouthCup.Id, round.Id), answer =>
        {
            Show();
            FollowScores(answer.Matches, _ => Show(), () => LookAtRound(number));

            void Show() => View.Knockouts.Show(round.GetHeading(), answer.Matches, OwnTeam);
        });
    }

    void LookAtAllStars()
    {
        int last = cup.YouthCup.PreviousStageId;
        var place = View.Views[YouthCupView.OfAllStars];
        if (last == 0) place.ShowInstead("The best eleven of a day is chosen when its matches are over.", sign: Icon.StarShooting);
        else Load(place, ApiHelper.GetYouthCupAllStarTeam(cup.YouthCup.Id, last), team =>
        {
            if (team.Players.Count > 0) View.Show(team, cup.Stages.Find(stage => stage.Id == last)?.GetHeading() ?? "", OwnTeam);
            // matches that were played with an earlier version of the game can't be read any more
            else place.ShowInstead("Who was best in the last matches isn't known any more. The next ones bring a new eleven.", sign: Icon.StarShooting);
        });
    }

    async Task SendTips() => SeeWhatHasChanged(await Request(ApiHelper.SubmitYouthCupPredictor(View.Tips.PollId, View.Tips.Answers), loading: "Submitting..."));

    async Task SendSquad()
    {
        View.Squad.Error = "";
        List<int> chosen = [.. View.Squad.Chosen.Select(player => player.Id)];
        var address = View.Squad.IsRegistered ? ApiHelper.UpdateYouthCupSquad(chosen) : ApiHelper.SubmitYouthCupRegistration(chosen);
        SeeWhatHasChanged(await Request(address, loading: "Submitting...", refused: answer => View.Squad.Error = answer.GetErrorMessage()));
    }

    async Task Withdraw() => SeeWhatHasChanged(await Request(ApiHelper.UnregisterYouthCup(View.Squad.CupId), loading: "Submitting.."));

    /// <param name="answer">Null if the request failed, which the manager has already been told.</param>
    void SeeWhatHasChanged(ResponseDataModel? answer)
    {
        if (answer == null) return;
        Game.Dialogs.ShowToast(answer);
        Look();
    }
}
