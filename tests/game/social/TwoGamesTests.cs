/*
 * Plays two games against one world: the inherited Driver and Go act for Ann, bobsDriver and
 * OpenInBobsGame for Bob. What one side does can reach the other late, so the tests wait for a
 * text or a state of the world before they take a step that depends on it.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests two managers on the same server, each with a game of their own.</summary>
public sealed class TwoGamesTests : ClubTests
{
    readonly Manager ann;
    readonly Manager bob;
    readonly GameManager bobsGame;
    readonly ScreenDriver bobsDriver;

    public TwoGamesTests()
    {
        ann = Manager;
        JoinLeague();
        (bobsGame, bobsDriver) = StartSecondGame();
        // Works only once the second game has signed Bob up: Single throws if no manager has this
        // name, or more than one.
        bob = World.Managers.Single(manager => manager.Name == "Bob Ray");
    }

    void OpenInBobsGame(Route page) => bobsDriver.Screen.RunGuarded(() => bobsGame.Go(page));

    [Fact]
    public void Open_league_table_shows_a_club_that_joins()
    {
        string bobsClub = World.Clubs[bob.ClubId].Name;
        Go(new ToLeague());
        // The table must be open before Bob joins. Otherwise it could load with his club already
        // in it, and the test would pass without a push.
        Driver.See("Set line-up");

        _ = bobsGame.Server.Send(ApiHelper.JoinQualifierLeague());

        WaitForPush(() => Driver.Shows(bobsClub));
    }

    /// <summary>Two managers are friends when each follows the other.</summary>
    [Fact]
    public void Invited_manager_follows_back_and_both_are_friends()
    {
        OpenInBobsGame(new ToInviteFriends());
        bobsDriver.Tap(ann.Name);
        bobsDriver.Tap("Invite 1 manager");
        bobsDriver.See("1 manager invited");
        OpenInBobsGame(new ToFriends());
        bobsDriver.See("1 invited");

        Go(new ToNotifications());
        Driver.Tap("Bob Ray now follows you. Follow back, and you're friends!");
        Driver.See("Trophies"); // on the page of a club
        Driver.Tap("Follow");

        Driver.See("friends now");
        // Bob's list is still open since it said "1 invited", so it has to change without being
        // opened again.
        bobsDriver.See("1 friend so far");
    }

    [Fact]
    public void Private_message_appears_in_the_other_managers_list_and_leads_to_the_chat()
    {
        OpenChatWithBob();
        Driver.Type("Do you want a match?");
        Driver.Press(Key.Enter);

        OpenInBobsGame(new ToChats());
        bobsDriver.Tap("Do you want a match?");

        bobsDriver.See("Say something"); // in the empty text field of the chat
    }

    [Fact]
    public void Text_typed_while_a_message_is_being_sent_is_kept()
    {
        var chat = OpenChatWithBob();
        Driver.Type("Do you want a match?");

        Driver.Tap(chat.SendButton);
        Driver.Type("Or tomorrow?");

        // Only the end is compared, so the test passes whether or not the sent text still stands
        // before the new one.
        Assert.EndsWith("Or tomorrow?", chat.MessageField.Text);
    }

    /// <summary>Opens the private chat with Bob from the page of his club, ready to write.</summary>
    ChatView OpenChatWithBob()
    {
        Go(new ToTeam(bob.ClubId));
        Driver.See("Trophies"); // on the page of a club
        Driver.Tap(Driver.Screen.FindDeep<TeamView>()!.MessageButton);
        Driver.Tap("Say something");
        return Driver.Screen.FindDeep<ChatView>()!;
    }

    /// <summary>A challenge is free between friends.</summary>
    [Fact]
    public void Accepted_challenge_becomes_a_match_between_the_two_clubs()
    {
        ChangeWorld(() => World.Friendships.MakeFriends(ann, bob, network: SocialNetwork.Facebook));
        Go(new ToChallenge(bob.ClubId, "Challenge"));

        Driver.Tap("Send challenge");
        // Bob's page of requests is opened only when the server has the challenge, or it could
        // load without it.
        Driver.WaitUntil(() => CountChallenges() == 1);
        OpenInBobsGame(new ToPendingRequests());
        bobsDriver.Tap("Accept");
        bobsDriver.WaitUntil(() => CountChallenges() == 0);

        // ToList runs while the world is being read, so the assertion works on a list of its own.
        var matches = ReadWorld(() => World.MatchesOf(bob.ClubId).ToList());
        Assert.Contains(matches, match => match.Has(ann.ClubId));

        int CountChallenges() => ReadWorld(() => World.ReceivedChallengesOf(bob.ClubId).Count);
    }
}
