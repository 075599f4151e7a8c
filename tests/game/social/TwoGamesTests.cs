using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests two managers on the same server, each with a game of their own.</summary>
public sealed class TwoGamesTests : ClubTests
{
    [Fact]
    public void Two_managers_become_friends_chat_and_arrange_a_match()
    {
        var ann = Manager;
        var annsDriver = Driver;
        Driver.See("Play now");
        JoinLeague();

        var (bobsGame, bobsDriver) = StartSecondGame();
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        annsDriver.Screen.RunGuarded(() => Game.Go(new ToLeague()));
        annsDriver.See("Set line-up");
        _ = bobsGame.Server.Send(ApiHelper.JoinQualifierLeague());
        WaitForPush(() => annsDriver.Shows("York Rams"));

        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToInviteFriends()));
        bobsDriver.Tap(ann.Name);
        bobsDriver.Tap("Invite 1 manager");
        bobsDriver.See("1 manager invited");
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToFriends()));
        bobsDriver.See("1 invited");
        annsDriver.Screen.RunGuarded(() => Game.Go(new ToNotifications()));
        annsDriver.Tap($"{bob.Name} now follows you. Follow back, and you're friends!");
        annsDriver.See("Trophies");
        annsDriver.Tap("Follow");
        annsDriver.See("friends now");
        bobsDriver.See("1 friend so far");

        annsDriver.Tap(annsDriver.Screen.FindDeep<TeamView>()!.MessageButton);
        annsDriver.Tap("Say something");
        annsDriver.Type("Do you want a match?");
        var chat = annsDriver.Screen.FindDeep<ChatView>()!;
        annsDriver.Tap(chat.SendButton);
        // text that is typed while a message is being sent isn't lost
        annsDriver.Type("Or tomorrow?");
        Assert.EndsWith("Or tomorrow?", chat.MessageField.Text);
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToChats()));
        bobsDriver.Tap("Do you want a match?");
        bobsDriver.See("Say something");

        annsDriver.Screen.RunGuarded(() => Game.Go(new ToChallenge(bob.ClubId, "Challenge")));
        annsDriver.Tap("Send challenge");
        annsDriver.WaitUntil(() => CountRequests() == 1);
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToPendingRequests()));
        bobsDriver.Tap("Accept");
        bobsDriver.WaitUntil(() => CountRequests() == 0);
        lock (World.Gate)
            Assert.Contains(World.MatchesOf(bob.ClubId), match => match.Has(ann.ClubId));

        int CountRequests()
        {
            lock (World.Gate)
                return World.ReceivedChallengesOf(bob.ClubId).Count;
        }
    }
}
