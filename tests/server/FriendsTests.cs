namespace Vantrel.Server.Tests;

public class FriendsTests : ManagerTests
{
    static readonly TimeSpan aWhile = TimeSpan.FromMinutes(1);

    Manager Computer(Temper temper) =>
        World.Managers.First(manager => manager.IsComputer && Tempers.Of(manager) == temper && World.Clubs[manager.ClubId].LeagueId != 0);

    DashboardFbFriendsData Friends(GameClient game) => game.Ask(ApiHelper.FriendsInvite(20, 0));

    static int Count(DashboardFbFriendsData page) => page.OnlineFriends.Count + page.OfflineFriends.Count;

    GlobalChatResponse Talk(GameClient game, Manager with) =>
        game.Ask(ApiHelper.GetSpecificChatBox(game.Ask(ApiHelper.CheckAndReturnUserUserChatId(with.ClubId)).ChatBoxId, 0));

    static ResponseDataModel Write(GameClient game, int box, string text, string tags = "") => game.Ask(
        ApiHelper.SubmitChatBoxMessage(box, text, 0, tags, ""));

    [Fact]
    public void Managers_who_follow_each_other_are_friends_until_one_blocks_the_other()
    {
        var bob = SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
        Assert.Equal((0, 0), (Count(Friends(Game)), Count(Friends(bob))));
        Assert.Contains("friends now", bob.Ask(ApiHelper.FollowRequest(ann.ClubId)).Message);
        Assert.Equal("York Rams", Assert.Single(Friends(Game).OnlineFriends).TeamName);
        Assert.Equal(1, ann.Glintcoins - Before(ann));

        // only Glintcoins that were bought can be given away
        Change(() =>
        {
            World.Bank.PayGlintcoins(World.Managers.Change(ann), 5, "Bought");
            ann.BoughtGlintcoins = 3;
        });
        Assert.Equal(3, Game.Ask(ApiHelper.TeamPageUrl(ray.ClubId)).TransferableCredits);
        int had = ray.Glintcoins;
        Assert.Equal("ERROR", Gift(4).Status);
        Assert.Equal("ERROR", Gift(-1).Status);
        Assert.Equal("SUCCESS", Gift(2).Status);
        Assert.Equal((had + 2, 1), (ray.Glintcoins, ann.BoughtGlintcoins));
        Assert.Equal("Ann Lee has given you 2 Glintcoins!", World.Notices.Urgent(ray)!.Message);

        var box = Talk(bob, ann).ChatBoxId;
        Game.Ask(ApiHelper.TeamIgnore(ray.ClubId));
        Assert.Equal((0, 0), (Count(Friends(Game)), Count(Friends(bob))));
        Assert.Equal("Ann Lee doesn't want to hear from you.", bob.Ask(ApiHelper.FollowRequest(ann.ClubId)).Message);
        Assert.Equal("ERROR", Write(bob, box, "Hello?").Status);
        Assert.Equal("ERROR", Gift(1).Status);
        Game.Ask(ApiHelper.TeamRemoveIgnore(ray.ClubId));
        Assert.Equal("SUCCESS", Write(bob, box, "Hello?").Status);

        ResponseDataModel Gift(int glintcoins) =>
            Game.Ask(ApiHelper.GiftCredits(ray.Id, glintcoins));
    }

    [Fact]
    public void Friends_list_links_to_the_live_match_that_a_friend_watches()
    {
        var bob = SignUp();
        var (own, friend) = (Person("Ann Lee"), Person("Bob Ray"));
        var matches = World.ComputerClubs.Find(2, stars: 1.5f).ConvertAll(other =>
        {
            LeagueMatch match = null!;
            Change(() => match = World.ClubMatches.Arrange(Friendlies.Kind, World.Clubs[friend.ClubId], other, World.Now));
            return match;
        });
        Change(() =>
        {
            World.Friendships.Follow(own, friend);
            World.Friendships.Follow(friend, own);
        });
        Ground.Play(TimeSpan.FromMinutes(1));
        foreach (var match in matches)
        {
            using var line = new Listener(bob).Enter(Rooms.OfMatch(match.Id));
            Assert.Equal(match.Id, Friends(Game).OnlineFriends.Concat(Friends(Game).OfflineFriends).Single().LiveMatchId);
        }
    }

    [Fact]
    public void Friends_list_links_to_the_live_match_that_a_friend_plays()
    {
        var friend = Computer(Temper.Eager);
        Change(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        Assert.Equal(0, Shown().LiveMatchId);
        // the page asks again when the friend's next match is due
        Ground.Play(TimeSpan.FromSeconds(Friends(Game).NextMatchIn + 1));
        var match = World.Matches.Single(match => match.Has(friend.ClubId) && match.Status == MatchStatus.Live);
        Assert.Equal(match.Id, Shown().LiveMatchId);
        Assert.Equal(MatchStatus.Live, Game.Ask(ApiHelper.MatchView(match.Id)).Match.Status);

        User Shown()
        {
            var page = Friends(Game);
            return page.OnlineFriends.Concat(page.OfflineFriends).Single(user => user.TeamId == friend.ClubId);
        }
    }

    [Fact]
    public void Rewards_for_several_new_friends_are_combined_in_one_notice()
    {
        Change(() =>
        {
            foreach (var other in World.Managers.Where(manager => manager.IsComputer).Take(3).ToList())
            {
                World.Friendships.Follow(Manager, other);
                World.Friendships.Follow(other, Manager);
            }
        });
        Assert.Contains("For 3 friends here, the council has given you 2 Glintcoins",
            Assert.Single(World.Notices.Of(Manager), notice => notice.Page == PageNames.Friends).Message);
    }

    [Fact]
    public void Inviting_a_follower_reports_the_new_friendship()
    {
        var bob = SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        bob.Ask(ApiHelper.FollowRequest(ann.ClubId));
        Assert.Contains("Follow back", World.Notices.Urgent(ann)!.Message);
        int stranger = World.Friendships.Strangers(ann).Find(one => one.IsComputer)!.Id;
        Assert.Equal("You and Bob Ray are friends now!", Game.Ask(ApiHelper.InviteFriends($"{ray.Id},{stranger}")).Message);
        Assert.DoesNotContain(World.Notices.Of(ann), notice => notice.Message.Contains("Follow back"));
    }

    [Fact]
    public void Match_tracker_lists_the_live_match_of_a_friend()
    {
        var bob = SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        Change(() => World.Managers.Change(ray).Glintcoins = ClubRules.InstantFee);
        SignUp("Cleo Day", "Derby Owls", 3);
        int id = bob.Ask(ApiHelper.SubmitInstanceChallenge(Person("Cleo Day").ClubId, 2, "", new())).MatchId;
        while (World.Matches[id].Status == MatchStatus.Future) Ground.Play(TimeSpan.FromSeconds(30));
        Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
        Assert.DoesNotContain(Game.Ask(ApiHelper.GetMatchTrackerPageUrl()).Matches, match => match.Id == id);
        bob.Ask(ApiHelper.FollowRequest(ann.ClubId));
        Assert.Equal(id, Game.Ask(ApiHelper.GetMatchTrackerPageUrl()).Matches[0].Id);
    }

    [Fact]
    public void Missed_messages_and_friend_requests_stay_listed_until_answered()
    {
        var bob = SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
        Write(Game, Talk(Game, ray).ChatBoxId, "Shall we play?");
        while (World.Notices.Urgent(ray) is { } called) bob.Ask(ApiHelper.MarkPushNotificationSeen(called.Id));

        Assert.Equal(["Ann Lee has written to you.", "Ann Lee follows you now. Follow back, and you are friends!"],
            World.Notices.NewOf(ray).Select(notice => notice.Message).Take(2));
        Assert.Equal("Ann Lee", Assert.Single(Friends(bob).Followers).UserName);
        Assert.Contains(bob.Dashboard().DashboardCounters, task => task.Title == "Ann Lee wants to be your friend");
        bob.Ask(ApiHelper.FollowRequest(ann.ClubId));
        Assert.Empty(Friends(bob).Followers);
        Assert.DoesNotContain(bob.Dashboard().DashboardCounters, task => task.Title == "Ann Lee wants to be your friend");

        // the chats page isn't open to new managers yet, so a task on the home page leads to the message
        var letter = bob.Dashboard().DashboardCounters.Single(task => task.Title == "Ann Lee has written to you");
        bob.Ask(ApiHelper.GetSpecificChatBox(letter.BundleData.IntVals[0].Value, 0));
        Assert.DoesNotContain(bob.Dashboard().DashboardCounters, task => task.Type == letter.Type);
        Assert.DoesNotContain(World.Notices.NewOf(ray), notice => notice.Page == PageNames.Chats);
    }

    int Before(Manager manager) => (int)World.PaymentsOf[(manager.ClubId, Coin.Glintcoins)][0].Balance;

    [Fact]
    public void Computer_followers_appear_in_the_friends_list_but_not_as_tasks()
    {
        var others = World.Managers.Where(manager => manager.IsComputer).Take(3).ToList();
        Change(() => others.ForEach(other => World.Friendships.Follow(other, Manager)));
        Assert.Equal([others[2].Name, others[1].Name], Friends(Game).Followers.Select(follower => follower.UserName));
        Assert.DoesNotContain(Game.Dashboard().DashboardCounters, task => task.Type == "FOLLOWER");
    }

    [Fact]
    public void Repeated_following_and_unfollowing_causes_only_one_notice()
    {
        var bob = SignUp();
        var ann = Person("Ann Lee");
        for (int i = 0; i < 3; i++)
        {
            bob.Ask(ApiHelper.FollowRequest(ann.ClubId));
            bob.Ask(ApiHelper.UnfollowRequest(ann.ClubId));
        }
        var told = Assert.Single(World.Notices.Of(ann), notice => notice.Message.StartsWith("Bob Ray follows you now."));
        // the notice stays urgent, as the follower may be waiting for an answer
        Assert.Equal(told, World.Notices.Urgent(ann));
    }

    [Fact]
    public void Computer_managers_follow_back_depending_on_their_temper()
    {
        Manager warm = Computer(Temper.Warm), proud = World.Managers.First(
            manager => manager.IsComputer && Tempers.Of(manager) == Temper.Proud && Reputations.LevelOf(manager) > 8);
        foreach (var other in new[] { warm, proud }) Game.Ask(ApiHelper.FollowRequest(other.ClubId));
        Assert.Equal(0, Count(Friends(Game)));
        Ground.Play(aWhile);
        Assert.Equal(1, Count(Friends(Game)));
        Assert.True(World.Friendships.AreFriends(Manager, warm));
        Ground.Play(aWhile);
        Assert.Single(Talk(Game, warm).Messages);
        Assert.Equal(1, Assert.Single(Game.Ask(ApiHelper.GetConversationList(-1)).ChatBoxDataList).Title.Count(c => c == '('));
    }

    [Fact]
    public void Managers_can_donate_only_reputation_that_their_own_level_can_spare()
    {
        var bob = SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
        bob.Ask(ApiHelper.FollowRequest(ann.ClubId));
        SetReputation(ray, Reputations.PointsOf(7) - 21);
        Change(() => World.Favours.PassDay());
        var request = Assert.Single(Game.Ask(ApiHelper.PendingRequestsPageUrl()).DonationRequests);
        Assert.Equal(("Bob Ray", 21), (request.User.UserName, request.DonationPoints));
        SetReputation(ann, Reputations.PointsOf(6) + 9);
        Assert.Equal("You need these points for your own level.", Game.Ask(ApiHelper.AcceptDonationRequestUrl(request.Id)).Message);
        Assert.NotEqual("", Game.Ask(ApiHelper.PendingRequestsPageUrl()).DonationRequests[0].CannotGiveReason);
        SetReputation(ann, Reputations.PointsOf(6) + 10);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.AcceptDonationRequestUrl(request.Id)).Status);
        Assert.Equal((Reputations.PointsOf(6), Reputations.PointsOf(7)), (ann.Reputation, ray.Reputation));
        Assert.Equal("This request is no longer open.", Game.Ask(ApiHelper.AcceptDonationRequestUrl(request.Id)).Message);

        // the call for help is withdrawn when the manager reaches the level without it
        SetReputation(ray, Reputations.PointsOf(8) - 20);
        Change(() => World.Favours.PassDay());
        Assert.Contains(World.Notices.Of(ann), IsCall);
        Change(() => World.Reputations.Earn(ray, 20, ""));
        Assert.DoesNotContain(World.Notices.Of(ann), IsCall);

        static bool IsCall(Notice notice) => notice.Message.EndsWith("Would you help?");
    }

    [Fact]
    public void Blocking_a_manager_removes_the_notices_of_that_managers_requests()
    {
        SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        Change(() => World.PlaceRequests.Ask(ray, ann));
        Assert.True(IsAsked());
        Game.Ask(ApiHelper.TeamIgnore(ray.ClubId));
        Assert.False(IsAsked());

        bool IsAsked() => World.Notices.Of(ann).Exists(notice => notice.Page == PageNames.PendingRequests);
    }

    void SetReputation(Manager manager, int points) => Change(() => World.Managers.Change(manager).Reputation = points);

    [Fact]
    public void Friends_of_friends_include_those_of_computer_managers()
    {
        var friend = Computer(Temper.Warm);
        Change(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        var page = Game.Ask(ApiHelper.FriendsOfFriends(20, 0));
        var known = page.OnlineFriends.Concat(page.OfflineFriends).ToList();
        Assert.NotEmpty(known);
        Assert.All(known, other => Assert.Equal(1, other.FacebookFriendsCount));
        Assert.DoesNotContain(known, other => other.Id == Manager.Id || other.Id == friend.Id);
    }

    [Fact]
    public void Friends_of_friends_list_and_club_pages_agree_on_possible_challenges()
    {
        var own = Own;
        var friend = World.Managers.First(manager => manager.IsComputer && World.Challenges.AreApart(own, World.Clubs[manager.ClubId]));
        Change(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        Assert.Equal("", Assert.Single(Friends(Game).OnlineFriends.Concat(Friends(Game).OfflineFriends)).CannotChallengeReason);
        var page = Game.Ask(ApiHelper.FriendsOfFriends(20, 0));
        var known = page.OnlineFriends.Concat(page.OfflineFriends).ToList();
        Assert.Contains(known, other => other.CannotChallengeReason != "");
        Assert.All(known, other => Assert.Equal(
            Game.Ask(ApiHelper.TeamPageUrl(other.TeamId)).CanUserChallengeOtherTeam, other.CannotChallengeReason == ""));
    }

    [Fact]
    public void Several_strangers_can_be_invited_together_but_only_once()
    {
        var strangers = Game.Ask(ApiHelper.GetInvitableFriends()).Data;
        var league = World.Leagues[Own.LeagueId].Table.Select(standing => World.Clubs[standing.ClubId].ManagerId);
        Assert.Subset(strangers.Select(one => one.Id).ToHashSet(), league.Where(id => id != Manager.Id).Select(id => $"{id}").ToHashSet());
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.InviteFriends(string.Join(',', strangers.Take(3).Select(one => one.Id)))).Status);
        Assert.Equal(strangers.Count - 3, Game.Ask(ApiHelper.GetInvitableFriends()).Data.Count);
        Assert.Equal("You have invited them already. Choose somebody else!", Game.Ask(ApiHelper.InviteFriends(strangers[0].Id)).Message);
    }
}
