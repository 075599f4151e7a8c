namespace Vantrel.Game;

/// <summary>
/// A new manager's first or second match, a chase of twenty overs, in a separate game that needs no server.
/// </summary>
/// <param name="isFirst">Whether this is the first match, which can't be lost.</param>
public sealed class ChaseScreen(bool isFirst) : GalleryScreen
{
    const int Overs = 20;
    const int Bowlers = 5;
    const int PlayersASide = 11;

    readonly GameManager game = SampleGame.Create();

    /// <summary>Whether to play the manager's balls automatically, to reach a later point in the match.</summary>
    public bool IsAutomatic { get; init; }

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        game.Manager = SampleGame.Newcomer;
        SampleMatch.Open(game, CreateMatch());
        if (IsAutomatic)
            Run(Play);
        Run(async () =>
        {
            while (game.Match is { } match)
            {
                // a new manager can't leave this match, but a visitor to the gallery can
                ((MatchView)match.RootView).EscapePressed = Back;
                await Screen!.Time.RealSeconds(.2);
            }
            Back();
        });
    }

    MatchViewPage CreateMatch()
    {
        var page = SampleMatch.CreatePage(PlayersASide);
        var match = page.Match;
        match.Type = Match.Chase;
        match.HasOnlyOffSideBalls = false;
        match.IsFirstChase = isFirst;
        match.ManagerBatsWholeOvers = !isFirst;
        match.HelpsManager = true;
        match.FirstInningsExpectedScore = 120;
        match.AwayTeamMatchOrder.PlannedOvers =
        [
            .. Enumerable
                .Range(0, Overs)
                .Select(over => PlannedOver.Create(over + 1, match.AwayTeamPlayers[^(1 + over % Bowlers)].Id)),
        ];
        page.Seed = 8;
        page.FiveOverMatchCount = isFirst ? 0 : 1;
        return page;
    }

    /// <summary>Presses the buttons that wait for the manager, and hits each ball as it arrives.</summary>
    async Task Play()
    {
        while (true)
        {
            await PlayStep();
            await Screen!.Time.NextFrame();
        }
    }

    /// <summary>
    /// Does what the match is waiting for: dismisses an explanation, presses a button, or hits the ball.
    /// </summary>
    async Task PlayStep()
    {
        const double ReadingSeconds = 1.6;
        const float NearlyArrived = .98f;
        var clock = Screen!.Time;
        if (game.PopupLayer.FindDeep<InPageTutorial>() != null)
        {
            await clock.RealSeconds(ReadingSeconds);
            Screen.Focus.Press(new(Key.Enter));
        }
        else if (game.FindDeep<Button>(IsNextButton) is { } button)
        {
            await clock.RealSeconds(ReadingSeconds);
            button.Press();
            await clock.RealSeconds(1);
        }
        else if (game.FindDeep<BattingView>() is { Stage.Ball.Target: (var side, > NearlyArrived) } batting)
        {
            batting.ArrowOf((BattingSide)side).Press();
            await clock.RealSeconds(.5);
        }

        static bool IsNextButton(Button button) =>
            button is { IsVisible: true, Text: "Start the chase" or "Take control" };
    }
}
