using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Base class of tests about the next league match of the manager's club.</summary>
public abstract class LeagueMatchTests : ClubTests
{
    private protected readonly ClubMatch match;

    protected LeagueMatchTests()
    {
        JoinLeague();
        Game.SeenHints.Add("t20_intro_vessi_popups");
        lock (World.Gate)
            match = World.Matches.Where(match => match.Has(Manager.ClubId)).MinBy(match => match.StartsAt)!;
    }

    /// <summary>Lets time pass until a certain part of the match is over.</summary>
    /// <param name="part">From 0, when the match begins, to 1, when it ends.</param>
    protected void AdvanceMatchTo(double part)
    {
        double seconds;
        lock (World.Gate)
            seconds = World.Clock.SecondsTo(match.StartsAt + (long)(part * (match.EndsAt - match.StartsAt)));
        AdvanceTime((int)seconds + 1);
    }

    protected LiveMatchView? LiveView => Driver.Screen.FindDeep<LiveMatchView>();

    protected Match LiveMatch => LiveView!.Match;
}
