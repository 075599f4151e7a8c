namespace Vantrel.Game;

/// <summary>A new manager's chase, in a game of its own that knows no server.</summary>
/// <param name="isFirst">The one that can't be lost.</param>
public sealed class SampleChase(bool isFirst) : KeyScreen
{
    const int Overs = 20, Bowlers = 5, PlayersASide = 11;

    readonly GameManager game = SampleGame.New();

    /// <summary>The manager's part is played for him, so that it can be seen how it goes on.</summary>
    public bool PlaysItself { get; init; }

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        game.Manager = SampleGame.Newcomer;
        SampleMatch.Open(game, Page());
        if (PlaysItself) Run(Play);
        Run(async () =>
        {
            while (game.Match is { } match)
            {
                // a new manager can't leave it; whoever looks at it can
                ((MatchView)match.Page).Left = Back;
                await Screen!.Time.RealSeconds(.2);
            }
            Back();
        });
    }

    MatchViewPage Page()
    {
        var page = SampleMatch.Page(PlayersASide);
        var match = page.Match;
        (match.Type, match.MaxNumberOfWickets, match.ShowOnlyOffSideBall) = (Match.Chase, PlayersASide - 1, false);
        (match.UseScriptedRunsForFirstF5, match.ShowLongOverMatch, match.MakeUserWin, match.FirstInningsExpectedScore) = (isFirst, !isFirst, true, 120);
        match.AwayTeamMatchOrder.BowlingPositions =
            [.. Enumerable.Range(0, Overs).Select(over => BowlingPosition.Create(over + 1, match.AwayTeamPlayers[^(1 + over % Bowlers)].Id))];
        (page.Seed, page.CountOfCompletedF5PoolMatches) = (8, isFirst ? 0 : 1);
        return page;
    }

    /// <summary>Goes on wherever a button waits, and hits each ball as it arrives.</summary>
    async Task Play()
    {
        const float Reached = .98f, Read = 1.6f;
        for (var clock = Screen!.Time; ; await clock.NextFrame())
            if (game.PopupCanvas.FindDeep<InPageTutorial>() != null)
            {
                await clock.RealSeconds(Read);
                Screen.Focus.Press(new(Key.Enter));
            }
            else if (game.FindDeep<Button>(button => button is { Shown: true, Text: "Start the chase" or "Take control" }) is { } button)
            {
                await clock.RealSeconds(Read);
                button.Press();
                await clock.RealSeconds(1);
            }
            else if (game.FindDeep<BattingView>() is { Stage.Ball.Target: (var side, > Reached) } batting)
            {
                batting.Arrow((BattingSide)side).Press();
                await clock.RealSeconds(.5);
            }
    }
}
