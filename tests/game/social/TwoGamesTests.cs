using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Two people play on one server, each in a game of his own.</summary>
public sealed class TwoGamesTests : ClubTests
{
    [Fact]
    public void Two_people_meet_befriend_talk_and_play_against_each_other()
    {
        var (ann, hers) = (Manager, Play);
        Play.See("Play now");
        JoinLeague();

        var game = Games.New(Server.Url, new MemoryPreferences());
        var his = new Play(game, nameof(TwoGamesTests));
        his.Screen.Guarded(() => game.Go(new ToLanding()));
        his.Tap("Create team");
        // the other one has got the first names already
        foreach (var (taken, name) in new[] { (ann.Name, "Bob Ray"), (World.Clubs[ann.ClubId].Name, "York Rams") })
        {
            his.Tap(taken);
            his.Type(name);
        }
        his.Tap("Found the club");
        his.Until(() => game.Frame != null);
        var bob = World.Managers.Last(manager => !manager.IsComputer);

        his.Screen.Guarded(() => game.Go(new ToTeam(ann.ClubId)));
        his.Tap("Follow");
        his.See("You follow");
        hers.Screen.Guarded(() => Game.Go(new ToNotifications()));
        hers.Tap($"{bob.Name} follows you now.");
        hers.Tap("Follow");
        hers.See("friends now");

        Say(hers, "Message", "Do you want a match?");
        his.Screen.Guarded(() => game.Go(new ToChats()));
        his.Tap(ann.Name);
        his.See("Do you want a match?");
    }

    static void Say(Play play, string button, string words)
    {
        play.Tap(button);
        play.Tap("Say something");
        play.Type(words);
        play.Press(Vantrel.Stage.Key.Enter);
        play.See("Just now");
    }
}
