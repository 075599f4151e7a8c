namespace Vantrel.Server.Tests;

public class FriendsTests : ManagerTests
{
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    Manager FindComputerManager(Personality personality) =>
        World.Managers.First(manager =>
            manager.IsComputer && Personalities.Of(manager) == personality && World.Clubs[manager.ClubId].LeagueId != 0
        );

    FriendsPage Friends(GameClient game) => game.Send(ApiHelper.GetFriends(20, 0));

    static int Count(FriendsPage page) => page.OnlineFriends.Count + page.OfflineFriends.Count;

    ChatPage GetChat(GameClient game, Manager with) =>
        game.Send(ApiHelper.GetChat(game.Send(ApiHelper.GetPrivateChatId(with.ClubId)).ChatBoxId, 0));

    static ApiResponse SendMessage(GameClient game, int box, string text, string tags = "") =>
        game.Send(ApiHelper.SendChatMessage(box, text, 0, tags, ""));

    [Fact]
    public void Managers_who_follow_each_other_are_friends_until_one_blocks_the_other()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        Assert.Equal((0, 0), (Count(Friends(Game)), Count(Friends(bob))));
        Assert.Contains("friends now", bob.Send(ApiHelper.FollowTeam(ann.ClubId)).Message);
        Assert.Equal("York Rams", Assert.Single(Friends(Game).OnlineFriends).TeamName);
        Assert.Equal(1, ann.Glintcoins - Before(ann));

        // only Glintcoins that were bought can be given away
        ChangeWorld(() =>
        {
            World.Bank.PayGlintcoins(World.Managers.Edit(ann), 5, "Bought");
            ann.BoughtGlintcoins = 3;
        });
        Assert.Equal(3, Game.Send(ApiHelper.GetTeamPage(ray.ClubId)).TransferableGlintcoins);
        int before = ray.Glintcoins;
        Assert.Equal("ERROR", Gift(4).Status);
        Assert.Equal("ERROR", Gift(-1).Status);
        Assert.Equal("SUCCESS", Gift(2).Status);
        Assert.Equal((before + 2, 1), (ray.Glintcoins, ann.BoughtGlintcoins));
        Assert.Equal("Ann Lee has given you 2 Glintcoins!", World.Notices.Urgent(ray)!.Message);

        var box = GetChat(bob, ann).ChatBoxId;
        Game.Send(ApiHelper.BlockTeam(ray.ClubId));
        Assert.Equal((0, 0), (Count(Friends(Game)), Count(Friends(bob))));
        Assert.Equal("Ann Lee doesn't want to hear from you.", bob.Send(ApiHelper.FollowTeam(ann.ClubId)).Message);
        Assert.Equal("ERROR", SendMessage(bob, box, "Hello?").Status);
        Assert.Equal("ERROR", Gift(1).Status);
        Game.Send(ApiHelper.UnblockTeam(ray.ClubId));
        Assert.Equal("SUCCESS", SendMessage(bob, box, "Hello?").Status);

        ApiResponse Gift(int glintcoins) => Game.Send(ApiHelper.GiveGlintcoins(ray.Id, glintcoins));
    }

    [Fact]
    public void Friends_list_links_to_the_live_match_that_a_friend_watches()
    {
        var bob = SignUp();
        var own = FindManager("Ann Lee");
        var friend = FindManager("Bob Ray");
        var matches = World
            .ComputerClubs.Find(2, stars: 1.5f)
            .ConvertAll(other =>
            {
                ClubMatch match = null!;
                ChangeWorld(() =>
                    match = World.ClubMatches.Arrange(Friendlies.Kind, World.Clubs[friend.ClubId], other, World.Now)
                );
                return match;
            });
        ChangeWorld(() =>
        {
            World.Friendships.Follow(own, friend);
            World.Friendships.Follow(friend, own);
        });
        TestServer.Advance(TimeSpan.FromMinutes(1));
        foreach (var match in matches)
        {
            using var line = new PushClient(bob).JoinRoom(Rooms.OfMatch(match.Id));
            Assert.Equal(
                match.Id,
                Friends(Game).OnlineFriends.Concat(Friends(Game).OfflineFriends).Single().LiveMatchId
            );
        }
    }

    [Fact]
    public void Friends_list_links_to_the_live_match_that_a_friend_plays()
    {
        var friend = FindComputerManager(Personality.Eager);
        ChangeWorld(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        Assert.Equal(0, Shown().LiveMatchId);
        // the server has told the page to refresh when the friend's next match begins
        TestServer.Advance(TimeSpan.FromSeconds(Friends(Game).SecondsUntilNextMatch + 1));
        var match = World.Matches.Single(match => match.Has(friend.ClubId) && match.Status == MatchStatus.Live);
        Assert.Equal(match.Id, Shown().LiveMatchId);
        Assert.Equal(MatchStatus.Live, Game.Send(ApiHelper.GetMatch(match.Id)).Match.Status);

        User Shown()
        {
            var page = Friends(Game);
            return page.OnlineFriends.Concat(page.OfflineFriends).Single(user => user.TeamId == friend.ClubId);
        }
    }

    [Fact]
    public void Rewards_for_several_new_friends_are_combined_in_one_notice()
    {
        ChangeWorld(() =>
        {
            foreach (var other in World.Managers.Where(manager => manager.IsComputer).Take(3).ToList())
            {
                World.Friendships.Follow(Manager, other);
                World.Friendships.Follow(other, Manager);
            }
        });
        Assert.Contains(
            "The council has given you 2 Glintcoins so far for your 3 friends here!",
            Assert.Single(World.Notices.Of(Manager), notice => notice.Page == PageNames.Friends).Message
        );
    }

    [Fact]
    public void Inviting_a_follower_reports_the_new_friendship()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        bob.Send(ApiHelper.FollowTeam(ann.ClubId));
        Assert.Contains("Follow back", World.Notices.Urgent(ann)!.Message);
        int stranger = World.Friendships.SuggestFriends(ann).Find(one => one.IsComputer)!.Id;
        Assert.Equal(
            "You and Bob Ray are friends now!",
            Game.Send(ApiHelper.InviteFriends($"{ray.Id},{stranger}")).Message
        );
        Assert.DoesNotContain(World.Notices.Of(ann), notice => notice.Message.Contains("Follow back"));
    }

    [Fact]
    public void Match_tracker_lists_the_live_match_of_a_friend()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        ChangeWorld(() => World.Managers.Edit(ray).Glintcoins = ClubRules.InstantFee);
        SignUp("Cleo Day", "Derby Owls", 3);
        int id = bob.Send(ApiHelper.SubmitInstantChallenge(FindManager("Cleo Day").ClubId, 2, "", new())).MatchId;
        while (World.Matches[id].Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromSeconds(30));
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        Assert.DoesNotContain(Game.Send(ApiHelper.GetMatchTracker()).Matches, match => match.Id == id);
        bob.Send(ApiHelper.FollowTeam(ann.ClubId));
        Assert.Equal(id, Game.Send(ApiHelper.GetMatchTracker()).Matches[0].Id);
    }

    [Fact]
    public void Missed_messages_and_friend_requests_stay_listed_until_answered()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        SendMessage(Game, GetChat(Game, ray).ChatBoxId, "Shall we play?");
        while (World.Notices.Urgent(ray) is { } notice)
            bob.Send(ApiHelper.MarkBannerSeen(notice.Id));

        Assert.Equal(
            ["Ann Lee has written to you.", "Ann Lee now follows you. Follow back, and you're friends!"],
            World.Notices.NewOf(ray).Select(notice => notice.Message).Take(2)
        );
        Assert.Equal("Ann Lee", Assert.Single(Friends(bob).Followers).UserName);
        Assert.Contains(bob.GetDashboard().Tasks, task => task.Title == "Ann Lee wants to be your friend");
        bob.Send(ApiHelper.FollowTeam(ann.ClubId));
        Assert.Empty(Friends(bob).Followers);
        Assert.DoesNotContain(bob.GetDashboard().Tasks, task => task.Title == "Ann Lee wants to be your friend");

        // new managers can't open the chats page yet, so a task on the home page leads to the message
        var messageTask = bob.GetDashboard().Tasks.Single(task => task.Title == "Ann Lee has written to you");
        bob.Send(ApiHelper.GetChat(messageTask.PageArguments.IntValues[0].Value, 0));
        Assert.DoesNotContain(bob.GetDashboard().Tasks, task => task.Type == messageTask.Type);
        Assert.DoesNotContain(World.Notices.NewOf(ray), notice => notice.Page == PageNames.Chats);
    }

    int Before(Manager manager) => (int)World.PaymentsOf[(manager.ClubId, PaymentCurrency.Glintcoins)][0].Balance;

    [Fact]
    public void Computer_followers_appear_in_the_friends_list_but_not_as_tasks()
    {
        var others = World.Managers.Where(manager => manager.IsComputer).Take(3).ToList();
        ChangeWorld(() => others.ForEach(other => World.Friendships.Follow(other, Manager)));
        Assert.Equal([others[2].Name, others[1].Name], Friends(Game).Followers.Select(follower => follower.UserName));
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.Type == "FOLLOWER");
    }

    [Fact]
    public void Repeated_following_and_unfollowing_causes_only_one_notice()
    {
        var bob = SignUp();
        var ann = FindManager("Ann Lee");
        for (int i = 0; i < 3; i++)
        {
            bob.Send(ApiHelper.FollowTeam(ann.ClubId));
            bob.Send(ApiHelper.UnfollowTeam(ann.ClubId));
        }
        var notice = Assert.Single(World.Notices.Of(ann), notice =>
            notice.Message.StartsWith("Bob Ray now follows you.")
        );
        // the notice stays urgent, as the follower may be waiting for a reply
        Assert.Equal(notice, World.Notices.Urgent(ann));
    }

    [Fact]
    public void Computer_managers_follow_back_depending_on_their_personality()
    {
        Manager warm = FindComputerManager(Personality.Warm);
        Manager proud = World.Managers.First(manager =>
            manager.IsComputer && Personalities.Of(manager) == Personality.Proud && Reputations.LevelOf(manager) > 8
        );
        foreach (var other in new[] { warm, proud })
            Game.Send(ApiHelper.FollowTeam(other.ClubId));
        Assert.Equal(0, Count(Friends(Game)));
        TestServer.Advance(minute);
        Assert.Equal(1, Count(Friends(Game)));
        Assert.True(World.Friendships.AreFriends(Manager, warm));
        TestServer.Advance(minute);
        Assert.Single(GetChat(Game, warm).Messages);
        Assert.Equal(1, Assert.Single(Game.Send(ApiHelper.GetConversationList(-1)).Chats).Title.Count(c => c == '('));
    }

    [Fact]
    public void Managers_can_donate_only_reputation_that_their_own_level_can_spare()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        bob.Send(ApiHelper.FollowTeam(ann.ClubId));
        SetReputation(ray, Reputations.PointsOf(7) - 21);
        ChangeWorld(() => World.DonationRequests.PassDay());
        var request = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).DonationRequests);
        Assert.Equal(("Bob Ray", 21), (request.User.UserName, request.DonationPoints));
        SetReputation(ann, Reputations.PointsOf(6) + 9);
        Assert.Equal(
            "You need these points to keep your level.",
            Game.Send(ApiHelper.AcceptPointsRequest(request.Id)).Message
        );
        Assert.NotEqual("", Game.Send(ApiHelper.GetPendingRequests()).DonationRequests[0].WhyNotGive);
        SetReputation(ann, Reputations.PointsOf(6) + 10);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.AcceptPointsRequest(request.Id)).Status);
        Assert.Equal((Reputations.PointsOf(6), Reputations.PointsOf(7)), (ann.Reputation, ray.Reputation));
        Assert.Equal("This request is no longer open.", Game.Send(ApiHelper.AcceptPointsRequest(request.Id)).Message);

        // the request for reputation points is withdrawn if the manager reaches the next level without them
        SetReputation(ray, Reputations.PointsOf(8) - 20);
        ChangeWorld(() => World.DonationRequests.PassDay());
        Assert.Contains(World.Notices.Of(ann), IsCall);
        ChangeWorld(() => World.Reputations.Earn(ray, 20, ""));
        Assert.DoesNotContain(World.Notices.Of(ann), IsCall);

        static bool IsCall(Notice notice) => notice.Message.EndsWith("Will you help?");
    }

    [Fact]
    public void Blocking_a_manager_removes_the_notices_of_that_managers_requests()
    {
        SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        ChangeWorld(() => World.LeagueSwapRequests.Ask(ray, ann));
        Assert.True(IsAsked());
        Game.Send(ApiHelper.BlockTeam(ray.ClubId));
        Assert.False(IsAsked());

        bool IsAsked() => World.Notices.Of(ann).Exists(notice => notice.Page == PageNames.PendingRequests);
    }

    void SetReputation(Manager manager, int points) =>
        ChangeWorld(() => World.Managers.Edit(manager).Reputation = points);

    [Fact]
    public void Friends_of_friends_include_friends_of_computer_managers()
    {
        var friend = FindComputerManager(Personality.Warm);
        ChangeWorld(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        var page = Game.Send(ApiHelper.GetFriendsOfFriends(20, 0));
        var known = page.OnlineFriends.Concat(page.OfflineFriends).ToList();
        Assert.NotEmpty(known);
        Assert.All(known, other => Assert.Equal(1, other.MutualFriendCount));
        Assert.DoesNotContain(known, other => other.Id == Manager.Id || other.Id == friend.Id);
    }

    [Fact]
    public void Friends_of_friends_list_and_club_pages_agree_on_possible_challenges()
    {
        var own = OwnClub;
        var friend = World.Managers.First(manager =>
            manager.IsComputer && World.Challenges.CanOnlyPlayFriendlies(own, World.Clubs[manager.ClubId])
        );
        ChangeWorld(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        Assert.Equal(
            "",
            Assert.Single(Friends(Game).OnlineFriends.Concat(Friends(Game).OfflineFriends)).OnlyFriendliesReason
        );
        var page = Game.Send(ApiHelper.GetFriendsOfFriends(20, 0));
        var known = page.OnlineFriends.Concat(page.OfflineFriends).ToList();
        Assert.Contains(known, other => other.OnlyFriendliesReason != "");
        Assert.All(known, other =>
            Assert.Equal(
                Game.Send(ApiHelper.GetTeamPage(other.TeamId)).CanPlayPaidMatches,
                other.OnlyFriendliesReason == ""
            )
        );
    }

    [Fact]
    public void Several_strangers_can_be_invited_together_but_only_once()
    {
        var strangers = Game.Send(ApiHelper.GetInvitableFriends()).Friends;
        var league = World.Leagues[OwnClub.LeagueId].Table.Select(standing => World.Clubs[standing.ClubId].ManagerId);
        Assert.Subset(
            strangers.Select(one => one.Id).ToHashSet(),
            league.Where(id => id != Manager.Id).Select(id => $"{id}").ToHashSet()
        );
        Assert.Equal(
            "SUCCESS",
            Game.Send(ApiHelper.InviteFriends(string.Join(',', strangers.Take(3).Select(one => one.Id)))).Status
        );
        Assert.Equal(strangers.Count - 3, Game.Send(ApiHelper.GetInvitableFriends()).Friends.Count);
        Assert.Equal(
            "You've already invited them. Choose somebody else!",
            Game.Send(ApiHelper.InviteFriends(strangers[0].Id)).Message
        );
    }
}
