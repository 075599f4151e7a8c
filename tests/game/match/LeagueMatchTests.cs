using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>The manager's club is in a league, and has a match before it.</summary>
public abstract class LeagueMatchTests : ClubTests
{
    private protected readonly LeagueMatch match;

    protected LeagueMatchTests()
    {
        JoinLeague();
        Game.Told.Add("t20_intro_vessi_popups");
        lock (World.Gate) match = World.Matches.Where(match => match.Has(Manager.ClubId)).MinBy(match => match.StartsAt)!;
    }

    /// <summary>Lets the world go on to a moment of the match.</summary>
    /// <param name="part">0: it begins, 1: it ends.</param>
    protected void GoTo(double part)
    {
        double seconds;
        lock (World.Gate) seconds = World.Clock.SecondsTo(match.StartsAt + (long)(part * (match.EndsAt - match.StartsAt)));
        Pass((int)seconds + 1);
    }

    protected LiveMatchView? Live => Play.Screen.FindDeep<LiveMatchView>();

    protected Match Shown => Live!.Match;
}
