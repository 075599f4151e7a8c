/*
 * Runs the cup page by loading the whole cup and showing it anew after whatever may have changed
 * it: a registration, a boost, a closed offer or a finished countdown. OnStart wires the buttons
 * that don't depend on the cup. Show wires those that do, and does so again after each load, so
 * their handlers use the latest data.
 */
namespace Vantrel.Game;

[Page(
    PageNames.ChallengerCup,
    "Challenger Cup",
    Icon.TrophyVariant,
    Feature = Feature.ChallengerCup,
    Tab = Tab.Tournament
)]
public sealed record ToChallengerCup : Route;

/// <summary>
/// The page of the Challenger Cup, on which the manager registers, chooses a boost, and follows their matches.
/// </summary>
public sealed class ChallengerCupController : CupControllerBase<ChallengerCupView, ToChallengerCup>
{
    protected override void OnStart()
    {
        View.RegisterButton.Pressed = () => Run(Register);
        View.RegisterButton.DisabledPressed = () => Game.Events.Log("CHALLENGER_CUP_REGISTER_BUTTON_CLICKED_WHEN_FULL");
        View.BoostButton.Pressed = () => Run(ChooseBoost);
        Wire(View.RulesButton, new ToGameManualCategory(ManualTopic.ChallengerCup), "CHALLENGER_CUP_DASH_INFO_CLICKED");
        Wire(View.LastEightButton, new ToTournament(ShowLastEight: true));
        Wire(
            View.Poster.InfoButton,
            new ToGameManualCategory(ManualTopic.ChallengerCup),
            "CHALLENGER_CUP_REGISTRATION_INFO_CLICKED"
        );
        base.OnStart();
    }

    protected override void Refresh() => Load(View, ApiHelper.GetChallengerCup(), Show);

    void Show(ChallengerCupPage cup)
    {
        View.Show(cup, OwnTeamId, View.GetOwnShirt());
        // Only a countdown with time left triggers a reload. Without this check, an answer with no
        // time left could lead to one reload after another.
        Action? countdownCompleted = cup.TimeLeft > 0 ? Refresh : null;
        View.Poster.CountdownCompleted = countdownCompleted;
        View.Match.CountdownCompleted = countdownCompleted;

        Action offerNextCup = () => Run(() => OfferNextCup(cup.NextCup));
        View.NextButton.Pressed = offerNextCup;
        var match = cup.NextMatch;
        // Without a next match, the id isn't positive, and the match button offers the next cup
        // instead.
        if (match.Id > 0)
            WireMatch(View.Match, match, $"CHALLENGER_CUP_SETLINEUP_CLICKED_{match.Status}");
        else
            View.Match.Button.Pressed = offerNextCup;

        CupMatches = cup.Matches;
        Wire(View.FixturesButton, OpenMatches, "CHALLENGER_CUP_FIXTURE_CLICKED");
    }

    /// <summary>
    /// The manager may have registered in the popup, so the page is reloaded once it closes,
    /// whatever was done there.
    /// </summary>
    async Task OfferNextCup(CupOffer nextCup)
    {
        await Game.OpenPopup(new ToChallengerCupPopup(nextCup)).UntilClosed();
        Refresh();
    }

    async Task Register()
    {
        Game.Events.Log("CHALLENGER_CUP_REGISTER_BUTTON_CLICKED_WHEN_NOT_FULL");
        // The same handler as in the offer popup, so a refusal is explained alike in both places.
        var refused = ChallengerCupOfferController.CreateRefusalHandler(Game);
        var answer = await Request(ApiHelper.EnterChallengerCup(), refused: refused);
        if (answer != null)
            Game.Events.Log("CHAMPIONS_CUP_REGISTRATION_SUCCESS");
        // refresh after a refusal too: another manager may have got the last place
        Refresh();
    }

    async Task ChooseBoost()
    {
        Game.Events.Log("CHALLENGER_CUP_BOOST_DONE_CLICKED");
        // The picker counts from 0 and the request from 1, so the first boost, at index 0, is sent
        // as 1.
        int boostNumber = View.Boosts.SelectedIndex + 1;
        // Success reloads the page here, and a refusal does so in ShowTooLate.
        var answer = await Request(ApiHelper.SetChallengerCupBoost(boostNumber), refused: ShowTooLate);
        if (answer != null)
            Refresh();

        // the match has begun, so it's too late for a boost: refresh, so that the manager can watch the match
        void ShowTooLate(ApiResponse refusal)
        {
            Game.Dialogs.ShowToast(refusal);
            Refresh();
        }
    }
}
