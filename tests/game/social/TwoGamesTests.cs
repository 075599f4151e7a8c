using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests two managers on the same server, each with a game of their own.</summary>
public sealed class TwoGamesTests : ClubTests
{
    [Fact]
    public void Two_managers_become_friends_chat_and_arrange_a_match()
    {
        var (ann, hers) = (Manager, Driver);
        Driver.See("Play now");
        JoinLeague();

        var (game, his) = StartSecondGame();
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        hers.Screen.RunGuarded(() => Game.Go(new ToLeague()));
        hers.See("Set line-up");
        _ = game.Server.Send(ApiHelper.JoinQualifierLeague());
        WaitForPush(() => hers.Shows("York Rams"));

        his.Screen.RunGuarded(() => game.Go(new ToInviteFriends()));
        his.Tap(ann.Name);
        his.Tap("Invite 1 manager");
        his.See("1 manager invited");
        his.Screen.RunGuarded(() => game.Go(new ToFriends()));
        his.See("1 invited");
        hers.Screen.RunGuarded(() => Game.Go(new ToNotifications()));
        hers.Tap($"{bob.Name} follows you now. Follow back, and you are friends!");
        hers.See("Trophies");
        hers.Tap("Follow");
        hers.See("friends now");
        his.See("1 friend so far");

        hers.Tap(hers.Screen.FindDeep<TeamView>()!.MessageButton);
        hers.Tap("Say something");
        hers.Type("Do you want a match?");
        var chat = hers.Screen.FindDeep<ChatView>()!;
        hers.Tap(chat.SendButton);
        // text that is typed while a message is being sent isn't lost
        hers.Type("Or tomorrow?");
        Assert.EndsWith("Or tomorrow?", chat.MessageField.Text);
        his.Screen.RunGuarded(() => game.Go(new ToChats()));
        his.Tap("Do you want a match?");
        his.See("Say something");

        hers.Screen.RunGuarded(() => Game.Go(new ToChallenge(bob.ClubId, "Challenge")));
        hers.Tap("Send challenge");
        hers.WaitUntil(() => Asked() == 1);
        his.Screen.RunGuarded(() => game.Go(new ToPendingRequests()));
        his.Tap("Accept");
        his.WaitUntil(() => Asked() == 0);
        lock (World.Gate) Assert.Contains(World.MatchesOf(bob.ClubId), match => match.Has(ann.ClubId));

        int Asked()
        {
            lock (World.Gate) return World.ReceivedChallengesOf(bob.ClubId).Count;
        }
    }
}
