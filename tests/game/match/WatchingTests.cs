using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>A league match from the page before it to the book about it.</summary>
public sealed class WatchingTests : ClubTests
{
    LeagueMatch match = null!;

    public WatchingTests()
    {
        JoinLeague();
        lock (World.Gate) match = World.Matches.Where(match => match.Has(Manager.ClubId)).MinBy(match => match.StartsAt)!;
    }

    /// <summary>Lets the world go on to a moment of the match.</summary>
    /// <param name="part">0: it begins, 1: it ends.</param>
    void GoTo(double part)
    {
        double seconds;
        lock (World.Gate) seconds = World.Clock.SecondsTo(match.StartsAt + (long)(part * (match.EndsAt - match.StartsAt)));
        Clock.Turn(TimeSpan.FromSeconds(seconds + 1));
    }

    LiveMatchView? Live => Play.Screen.FindDeep<LiveMatchView>();

    [Fact]
    public void A_match_is_watched_ball_by_ball_and_read_about_afterwards()
    {
        Play.Screen.Guarded(() => Game.Go(new ToMatch(match.Id)));
        Play.See("Set line-up");
        GoTo(.3);
        Play.Until(() => Live != null, seconds: 900);
        Play.Wait(2);
        int balls = Balls();
        Assert.InRange(balls, 20, 110);
        GoTo(.35);
        Play.Until(() => Balls() > balls, seconds: 30);

        GoTo(1.01);
        Play.Until(() => Game.Page is MatchAfterController { Page: MatchAfterView { Part.HasContents: true } }, seconds: 600);
        Play.Tap("Commentary");
        Play.Until(() => Play.Screen.All().OfType<OverByOver>().Any(book => book.Shown));
        Play.Tap("Summary");
        Play.See("Next league match");

        int Balls()
        {
            lock (World.Gate) return World.Broadcasts.Of(match).Match.FirstInnings.TotalBalls;
        }
    }
}
