namespace Vantrel.Game;

[Page(PageNames.ChallengerCup, "Challenger Cup", Icon.TrophyVariant, Feature = Feature.ChallengerCup, Tab = Tab.Tournament)]
public sealed record ToChallengerCup : Route;

/// <summary>Shows the Challenger Cup as it is for the manager: open for registration, waiting for a boost to be chosen, or being played.</summary>
public sealed class ChallengerCupController : CupController<ChallengerCupView, ToChallengerCup>
{
    protected override void Start()
    {
        View.RegisterButton.Pressed = () => Run(Enter);
        View.RegisterButton.Denied = () => Game.Events.Log("CHALLENGER_CUP_REGISTER_BUTTON_CLICKED_WHEN_FULL");
        View.BoostButton.Pressed = () => Run(Choose);
        Wire(View.RulesButton, new ToGameManualCategory(ManualPart.ChallengerCup), "CHALLENGER_CUP_DASH_INFO_CLICKED");
        Wire(View.LastEightButton, new ToRewardedTournaments(ShowLastEight: true));
        Wire(View.Poster.InfoButton, new ToGameManualCategory(ManualPart.ChallengerCup), "CHALLENGER_CUP_REGISTRATION_INFO_CLICKED");
        base.Start();
    }

    protected override void Look() => Load(View, ApiHelper.ChallengerCupOverview(), cup =>
    {
        View.Show(cup, OwnTeam, View.OwnShirt());
        View.Match.TimeHasCome = View.Poster.TimeHasCome = cup.TimeLeft > 0 ? Look : null;
        View.NextButton.Pressed = () => Run(async () =>
        {
            await Game.Open(new ToChallengerCupPopup(cup.NextCup)).Left();
            Look();
        });
        var match = cup.CurrentlyPlayingMatch;
        if (match.Id > 0) Lead(View.Match, match, $"CHALLENGER_CUP_SETLINEUP_CLICKED_{match.Status}");
        else View.Match.Button.Pressed = View.NextButton.Pressed;
        CupMatches = cup.MatchesData;
        Wire(View.FixturesButton, OpenMatches, "CHALLENGER_CUP_FIXTURE_CLICKED");
    });

    async Task Enter()
    {
        Game.Events.Log("CHALLENGER_CUP_REGISTER_BUTTON_CLICKED_WHEN_NOT_FULL");
        if (await Request(ApiHelper.RegisterForChallengerCupLiveOps(), refused: ChallengerCupOfferController.RefusedIn(Game)) != null)
            Game.Events.Log("CHAMPIONS_CUP_REGISTRATION_SUCCESS");
        // refresh after a refusal too: another manager may have got the last place
        Look();
    }

    async Task Choose()
    {
        Game.Events.Log("CHALLENGER_CUP_BOOST_DONE_CLICKED");
        if (await Request(ApiHelper.ChallengerCupBoostType(View.Boosts.Chosen + 1), refused: TellTooLate) != null) Look();

        // a match that has begun without a boost can be watched, so the page is refreshed
        void TellTooLate(ResponseDataModel answer)
        {
            Game.Dialogs.ShowToast(answer);
            Look();
        }
    }
}
