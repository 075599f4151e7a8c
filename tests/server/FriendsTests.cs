namespace Vantrel.Server.Tests;

/// <summary>Tests friendships: two managers are friends if they follow each other.</summary>
public class FriendsTests : ManagerTests
{
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    Manager Ann => FindManager("Ann Lee");
    Manager Bob => FindManager("Bob Ray");

    Manager FindComputerManager(Personality personality) =>
        World.Managers.First(manager =>
            manager.IsComputer && Personalities.Of(manager) == personality && World.Clubs[manager.ClubId].LeagueId != 0
        );

    static FriendsPage GetFriendsPage(GameClient game) => game.Send(ApiHelper.GetFriends(limit: 20, offset: 0));

    static List<User> ListFriends(GameClient game)
    {
        var page = GetFriendsPage(game);
        return [.. page.OnlineFriends, .. page.OfflineFriends];
    }

    List<User> ListFriendsOfFriends()
    {
        var page = Game.Send(ApiHelper.GetFriendsOfFriends(limit: 20, offset: 0));
        return [.. page.OnlineFriends, .. page.OfflineFriends];
    }

    static ChatPage OpenPrivateChat(GameClient game, Manager with)
    {
        int box = game.Send(ApiHelper.GetPrivateChatId(with.ClubId)).ChatBoxId;
        return game.Send(ApiHelper.GetChat(box, offset: 0));
    }

    /// <summary>Lets two managers follow each other.</summary>
    void BecomeFriends(Manager one, Manager other) =>
        ChangeWorld(() =>
        {
            World.Friendships.Follow(one, other);
            World.Friendships.Follow(other, one);
        });

    void SetReputation(Manager manager, int points) =>
        ChangeWorld(() => World.Managers.Edit(manager).Reputation = points);

    [Fact]
    public void Friends_who_no_longer_play_are_listed_last()
    {
        SignUp("Bob Ray", "York Rams");
        SignUp("Cat Roe", "Hull Hares", seed: 3);
        BecomeFriends(Ann, Bob);
        BecomeFriends(Ann, FindManager("Cat Roe"));

        ChangeWorld(() =>
        {
            Bob.HasClosedGame = FindManager("Cat Roe").HasClosedGame = true;
            World.Managers.Edit(Bob).Logins.LastDay -= 30;
        });

        Assert.Equal(["Hull Hares", "York Rams"], ListFriends(Game).ConvertAll(friend => friend.TeamName));
    }

    [Fact]
    public void Managers_who_follow_each_other_are_friends()
    {
        var bobsGame = SignUp("Bob Ray", "York Rams");
        Game.Send(ApiHelper.FollowTeam(Bob.ClubId));
        Assert.Empty(ListFriends(Game));
        Assert.Empty(ListFriends(bobsGame));

        var response = bobsGame.Send(ApiHelper.FollowTeam(Ann.ClubId));

        Assert.Contains("friends now", response.Message);
        Assert.Equal("York Rams", Assert.Single(GetFriendsPage(Game).OnlineFriends).TeamName);
    }

    [Fact]
    public void First_friendship_earns_a_Glintcoin()
    {
        SignUp("Bob Ray");
        int glintcoinsBefore = Ann.Glintcoins;

        BecomeFriends(Ann, Bob);

        Assert.Equal(glintcoinsBefore + 1, Ann.Glintcoins);
    }

    /// <summary>Makes Ann and Bob friends. Ann has earned some of her Glintcoins, and has bought the others.</summary>
    void BecomeFriendsWithGlintcoins(int earned, int bought)
    {
        SignUp("Bob Ray");
        BecomeFriends(Ann, Bob);
        ChangeWorld(() =>
        {
            World.Bank.PayGlintcoins(World.Managers.Edit(Ann), earned + bought, "Bought");
            Ann.BoughtGlintcoins = bought;
        });
    }

    [Fact]
    public void Managers_can_give_friends_only_Glintcoins_that_were_bought()
    {
        BecomeFriendsWithGlintcoins(earned: 2, bought: 3);

        Assert.Equal(3, Game.Send(ApiHelper.GetTeamPage(Bob.ClubId)).TransferableGlintcoins);
        Game.ExpectRefusal(ApiHelper.GiveGlintcoins(Bob.Id, 4));
        Game.ExpectRefusal(ApiHelper.GiveGlintcoins(Bob.Id, -1));
        Game.ExpectSuccess(ApiHelper.GiveGlintcoins(Bob.Id, 3));
    }

    /// <summary>Managers can only give away Glintcoins that they have bought.</summary>
    [Fact]
    public void Friend_receives_Glintcoins_with_a_notice()
    {
        BecomeFriendsWithGlintcoins(earned: 0, bought: 3);
        int bobsGlintcoinsBefore = Bob.Glintcoins;

        Game.ExpectSuccess(ApiHelper.GiveGlintcoins(Bob.Id, 2));

        Assert.Equal(bobsGlintcoinsBefore + 2, Bob.Glintcoins);
        Assert.Equal(1, Ann.BoughtGlintcoins);
        Assert.Equal("Ann Lee has given you 2 Glintcoins!", World.Notices.FindLatestUrgent(Bob)!.Message);
    }

    /// <summary>
    /// Otherwise, somebody could found more and more clubs, and collect the Glintcoins that each of them can buy.
    /// </summary>
    [Fact]
    public void Manager_can_get_ten_Glintcoins_a_day_from_all_friends_together()
    {
        BecomeFriendsWithGlintcoins(earned: 0, bought: 20);
        var catsGame = SignUp("Cat Roe", "Hull Hares", seed: 3);
        var cat = FindManager("Cat Roe");
        BecomeFriends(cat, Bob);
        ChangeWorld(() => World.Shop.BuyForPracticeMoney(cat, PracticePackages.Glintcoins[^1].ProductId));

        Game.ExpectSuccess(ApiHelper.GiveGlintcoins(Bob.Id, 7));

        Assert.Equal(3, catsGame.Send(ApiHelper.GetTeamPage(Bob.ClubId)).TransferableGlintcoins);
        catsGame.ExpectSuccess(ApiHelper.GiveGlintcoins(Bob.Id, 3));
        catsGame.ExpectRefusal(ApiHelper.GiveGlintcoins(Bob.Id, 1));
        StartNextDay();
        catsGame.ExpectSuccess(ApiHelper.GiveGlintcoins(Bob.Id, 10));
    }

    [Fact]
    public void Blocking_a_friend_ends_the_friendship()
    {
        var bobsGame = SignUp("Bob Ray");
        BecomeFriends(Ann, Bob);
        Assert.Single(ListFriends(Game));

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        Assert.Empty(ListFriends(Game));
        Assert.Empty(ListFriends(bobsGame));
        bobsGame.ExpectRefusal(ApiHelper.FollowTeam(Ann.ClubId), "Ann Lee doesn't want to hear from you.");
    }

    [Fact]
    public void Blocked_manager_cannot_write_private_messages_until_unblocked()
    {
        var bobsGame = SignUp("Bob Ray");
        int chat = OpenPrivateChat(bobsGame, with: Ann).ChatBoxId;
        var writeToAnn = ApiHelper.SendChatMessage(chat, "Hello?", startingMessageId: 0, tags: "", messageId: "");

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));
        bobsGame.ExpectRefusal(writeToAnn);

        Game.Send(ApiHelper.UnblockTeam(Bob.ClubId));
        bobsGame.ExpectSuccess(writeToAnn);
    }

    [Fact]
    public void Managers_cannot_give_Glintcoins_to_somebody_whom_they_have_blocked()
    {
        BecomeFriendsWithGlintcoins(earned: 2, bought: 3);
        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));
        Game.ExpectRefusal(ApiHelper.GiveGlintcoins(Bob.Id, 1));
    }

    /// <summary>Starts friendlies of Bob's club against computer managers' clubs.</summary>
    List<ClubMatch> StartMatchesOfBob(int count)
    {
        List<ClubMatch> matches = [];
        ChangeWorld(() =>
        {
            foreach (var opponent in World.ComputerClubs.FindOrCreate(count, stars: 1.5f))
                matches.Add(World.ClubMatches.Arrange(Friendlies.Kind, World.Clubs[Bob.ClubId], opponent, World.Now));
        });
        TestServer.Advance(minute);
        Assert.All(matches, match => Assert.Equal(MatchStatus.Live, match.Status));
        return matches;
    }

    [Fact]
    public void Friends_list_links_to_the_live_match_that_a_friend_watches()
    {
        var bobsGame = SignUp("Bob Ray");
        BecomeFriends(Ann, Bob);
        // two matches are live, so the list must tell which one the friend is watching
        var matches = StartMatchesOfBob(count: 2);
        Assert.Equal(2, matches.Count);

        foreach (var match in matches)
        {
            using var openMatchPage = new PushClient(bobsGame).JoinRoom(Rooms.OfMatch(match.Id));
            Assert.Equal(match.Id, ListFriends(Game).Single().LiveMatchId);
        }
    }

    /// <summary>The server tells the page when to refresh: when the next match of a friend begins.</summary>
    void AdvanceToNextMatchOfFriends() =>
        TestServer.Advance(TimeSpan.FromSeconds(GetFriendsPage(Game).SecondsUntilNextMatch + 1));

    [Fact]
    public void Friends_list_links_to_the_live_match_that_a_friend_plays()
    {
        var friend = FindComputerManager(Personality.Eager);
        BecomeFriends(Manager, friend);
        Assert.Equal(0, ListFriends(Game).Single().LiveMatchId);

        AdvanceToNextMatchOfFriends();

        var match = World.Matches.Single(match => match.Has(friend.ClubId) && match.Status == MatchStatus.Live);
        Assert.Equal(match.Id, ListFriends(Game).Single().LiveMatchId);
        Assert.Equal(MatchStatus.Live, Game.Send(ApiHelper.GetMatch(match.Id)).Match.Status);
    }

    /// <summary>The first friend earns a Glintcoin, the second none, and the third another one.</summary>
    [Fact]
    public void Rewards_for_several_new_friends_are_combined_in_one_notice()
    {
        var newFriends = World.Managers.Where(manager => manager.IsComputer).Take(3).ToList();

        newFriends.ForEach(other => BecomeFriends(Manager, other));

        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Page == PageNames.Friends);
        Assert.Contains("The council has given you 2 Glintcoins so far for your 3 friends!", notice.Message);
    }

    /// <summary>An invitation is a request to be friends, so a follower who is invited becomes a friend at once.</summary>
    [Fact]
    public void Inviting_a_follower_reports_the_new_friendship()
    {
        SignUp("Bob Ray").Send(ApiHelper.FollowTeam(Ann.ClubId));
        // managers can invite several others at once, and this one doesn't follow them yet
        int stranger = World.Friendships.SuggestFriends(Ann).Find(one => one.IsComputer)!.Id;

        var response = Game.Send(ApiHelper.InviteFriends($"{Bob.Id},{stranger}"));

        Assert.Equal("You and Bob Ray are friends now!", response.Message);
    }

    /// <summary>Managers also follow those whom they invite to be friends.</summary>
    [Fact]
    public void Notice_that_asks_to_follow_back_disappears_once_the_follower_is_invited()
    {
        SignUp("Bob Ray").Send(ApiHelper.FollowTeam(Ann.ClubId));
        Assert.Contains("Follow back", World.Notices.FindLatestUrgent(Ann)!.Message);

        Game.Send(ApiHelper.InviteFriends($"{Bob.Id}"));

        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), notice => notice.Message.Contains("Follow back"));
    }

    /// <summary>Two managers are friends once each of them follows the other.</summary>
    [Fact]
    public void Match_tracker_lists_the_live_match_of_a_friend()
    {
        var bobsGame = SignUp("Bob Ray");
        int bobsMatch = StartMatchesOfBob(count: 1)[0].Id;

        Game.Send(ApiHelper.FollowTeam(Bob.ClubId));
        Assert.DoesNotContain(Game.Send(ApiHelper.GetMatchTracker()).Matches, match => match.Id == bobsMatch);

        bobsGame.Send(ApiHelper.FollowTeam(Ann.ClubId));
        Assert.Equal(bobsMatch, Game.Send(ApiHelper.GetMatchTracker()).Matches[0].Id);
    }

    /// <summary>
    /// Lets a manager miss the banners that announce urgent notices. The game marks them as seen after some seconds.
    /// </summary>
    void MissBanners(GameClient game, Manager manager)
    {
        while (World.Notices.FindLatestUrgent(manager) is { } notice)
            game.Send(ApiHelper.MarkBannerSeen(notice.Id));
    }

    void WritePrivately(GameClient game, Manager to, string text)
    {
        int box = OpenPrivateChat(game, with: to).ChatBoxId;
        game.ExpectSuccess(ApiHelper.SendChatMessage(box, text, startingMessageId: 0, tags: "", messageId: ""));
    }

    /// <summary>Urgent notices appear in a banner for some seconds, which managers may miss.</summary>
    [Fact]
    public void Missed_notices_stay_listed_with_the_latest_first()
    {
        var bobsGame = SignUp("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(Bob.ClubId));
        WritePrivately(Game, Bob, "Shall we play?");

        MissBanners(bobsGame, Bob);

        var latestNews = World.Notices.NewOf(Bob).Select(notice => notice.Message).Take(2);
        Assert.Equal(
            ["Ann Lee has written to you.", "Ann Lee now follows you. Follow back, and you're friends!"],
            latestNews
        );
    }

    /// <summary>To follow somebody is to ask for friendship, and to follow back is to accept.</summary>
    [Fact]
    public void Missed_friend_request_stays_on_the_friends_page_until_it_is_answered()
    {
        var bobsGame = SignUp("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(Bob.ClubId));

        MissBanners(bobsGame, Bob);
        Assert.Equal("Ann Lee", Assert.Single(GetFriendsPage(bobsGame).Followers).UserName);

        bobsGame.Send(ApiHelper.FollowTeam(Ann.ClubId));
        Assert.Empty(GetFriendsPage(bobsGame).Followers);
    }

    /// <summary>To follow somebody is to ask for friendship, and to follow back is to accept.</summary>
    [Fact]
    public void Missed_friend_request_stays_a_task_on_the_home_page_until_it_is_answered()
    {
        const string Task = "Ann Lee wants to be your friend";
        var bobsGame = SignUp("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(Bob.ClubId));

        MissBanners(bobsGame, Bob);
        Assert.Contains(bobsGame.GetDashboard().Tasks, task => task.Title == Task);

        bobsGame.Send(ApiHelper.FollowTeam(Ann.ClubId));
        Assert.DoesNotContain(bobsGame.GetDashboard().Tasks, task => task.Title == Task);
    }

    /// <summary>The task on Bob's home page that leads to a message from Ann, or null if there is none.</summary>
    static DashboardTask? FindMessageTask(GameClient bobsGame) =>
        bobsGame.GetDashboard().Tasks.Find(task => task.Title == "Ann Lee has written to you");

    bool HasNewsAboutChats(Manager manager) =>
        World.Notices.NewOf(manager).Any(notice => notice.Page == PageNames.Chats);

    /// <summary>A banner announces each message for some seconds, which managers may miss.</summary>
    [Fact]
    public void Missed_private_message_stays_among_the_news_until_it_is_read()
    {
        var bobsGame = SignUp("Bob Ray");
        WritePrivately(Game, Bob, "Shall we play?");

        MissBanners(bobsGame, Bob);
        Assert.True(HasNewsAboutChats(Bob));

        OpenPrivateChat(bobsGame, with: Ann);
        Assert.False(HasNewsAboutChats(Bob));
    }

    /// <summary>A banner announces each message for some seconds, which managers may miss.</summary>
    [Fact]
    public void Missed_private_message_stays_a_task_on_the_home_page_until_it_is_read()
    {
        var bobsGame = SignUp("Bob Ray");
        WritePrivately(Game, Bob, "Shall we play?");

        MissBanners(bobsGame, Bob);
        var task = FindMessageTask(bobsGame);
        Assert.NotNull(task);

        OpenChatOf(task, bobsGame);
        Assert.Null(FindMessageTask(bobsGame));
    }

    /// <summary>Opens the chat to which a task on the home page leads.</summary>
    static void OpenChatOf(DashboardTask task, GameClient game)
    {
        int chat = task.PageArguments.IntValues[0].Value;
        game.Send(ApiHelper.GetChat(chat, offset: 0));
    }

    [Fact]
    public void Friends_list_shows_the_latest_two_followers()
    {
        var followers = GetFollowedByComputerManagers(count: 3);

        var shownNames = GetFriendsPage(Game).Followers.Select(follower => follower.UserName);

        Assert.Equal([followers[2].Name, followers[1].Name], shownNames);
    }

    /// <summary>Only a person may be waiting for the manager to follow back.</summary>
    [Fact]
    public void Home_page_has_no_task_for_followers_who_are_computer_managers()
    {
        GetFollowedByComputerManagers(count: 3);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.Type == "FOLLOWER");
    }

    List<Manager> GetFollowedByComputerManagers(int count)
    {
        var followers = World.Managers.Where(manager => manager.IsComputer).Take(count).ToList();
        ChangeWorld(() => followers.ForEach(follower => World.Friendships.Follow(follower, Manager)));
        return followers;
    }

    /// <summary>Urgent notices appear in a banner over any page.</summary>
    [Fact]
    public void Only_the_first_people_among_many_followers_cause_urgent_notices()
    {
        var computers = GetFollowedByComputerManagers(count: 3);
        ChangeWorld(() =>
        {
            var others = World.Managers.Where(manager => manager.IsComputer).Except(computers);
            foreach (var other in others.Take(10).ToList())
            {
                World.Managers.Edit(other).IsComputer = false;
                World.Friendships.Follow(other, Ann);
            }
        });

        var requests = World.Notices.NoticesOf(Ann).FindAll(notice => notice.Message.Contains("Follow back"));
        Assert.Equal(10, requests.Count);
        Assert.Equal(3, requests.Count(notice => notice.UrgentUntil > 0));
    }

    [Fact]
    public void Repeated_following_and_unfollowing_causes_only_one_notice()
    {
        var bobsGame = SignUp("Bob Ray");

        for (int i = 0; i < 3; i++)
        {
            bobsGame.Send(ApiHelper.FollowTeam(Ann.ClubId));
            bobsGame.Send(ApiHelper.UnfollowTeam(Ann.ClubId));
        }

        Assert.Single(World.Notices.NoticesOf(Ann), IsAboutBob);
        // the notice stays urgent, as the follower may be waiting for a reply
        Assert.True(IsAboutBob(World.Notices.FindLatestUrgent(Ann)!));

        static bool IsAboutBob(Notice notice) => notice.Message.StartsWith("Bob Ray now follows you.");
    }

    /// <summary>Follows a computer manager, and waits until the latter has decided whether to follow back.</summary>
    void FollowAndWait(Manager computerManager)
    {
        Game.Send(ApiHelper.FollowTeam(computerManager.ClubId));
        Assert.Empty(ListFriends(Game));
        TestServer.Advance(minute);
    }

    [Fact]
    public void Warm_computer_managers_follow_everybody_back()
    {
        var warmManager = FindComputerManager(Personality.Warm);
        FollowAndWait(warmManager);
        Assert.Equal(warmManager.Id, Assert.Single(ListFriends(Game)).Id);
    }

    [Fact]
    public void Proud_computer_managers_do_not_follow_a_manager_whose_level_is_much_lower()
    {
        var proudManager = World.Managers.First(manager =>
            manager.IsComputer && Personalities.Of(manager) == Personality.Proud && Reputations.LevelOf(manager) > 8
        );
        // the signed-in manager is new, and has level 1
        FollowAndWait(proudManager);
        // they would be friends if both followed each other
        Assert.Empty(ListFriends(Game));
    }

    /// <summary>Follows a computer manager who likes everybody, and waits for that manager's first message.</summary>
    Manager BefriendComputerManager()
    {
        var computerManager = FindComputerManager(Personality.Warm);
        Game.Send(ApiHelper.FollowTeam(computerManager.ClubId));
        TestServer.Advance(2 * minute);
        Assert.True(World.Friendships.AreFriends(Manager, computerManager));
        return computerManager;
    }

    [Fact]
    public void Computer_manager_writes_a_message_to_a_new_friend()
    {
        var friend = BefriendComputerManager();
        Assert.Single(OpenPrivateChat(Game, with: friend).Messages);
    }

    [Fact]
    public void Title_of_a_private_chat_names_the_friend_and_their_club()
    {
        const int NoOpenChat = -1;
        var friend = BefriendComputerManager();

        var chat = Assert.Single(Game.Send(ApiHelper.GetConversationList(NoOpenChat)).Chats);

        Assert.Equal($"{friend.Name} ({World.Clubs[friend.ClubId].Name})", chat.Title);
    }

    // the reputation with which managers reach these levels
    static readonly int level6 = Reputations.PointsOf(6);
    static readonly int level7 = Reputations.PointsOf(7);

    /// <summary>Makes Bob a friend of Ann's, whom he asks for help if he is close to the next level.</summary>
    void BefriendBob(int bobsReputation)
    {
        SignUp("Bob Ray");
        BecomeFriends(Ann, Bob);
        SetReputation(Bob, bobsReputation);
        ChangeWorld(() => World.DonationRequests.PassDay());
    }

    List<PointsDonationRequest> GetDonationRequests() => Game.Send(ApiHelper.GetPendingRequests()).DonationRequests;

    [Fact]
    public void Manager_who_is_close_to_the_next_level_asks_friends_for_reputation()
    {
        BefriendBob(bobsReputation: level7 - 21);

        var request = Assert.Single(GetDonationRequests());
        Assert.Equal("Bob Ray", request.User.UserName);
        Assert.Equal(21, request.DonationPoints);
    }

    /// <summary>Lets Bob ask Ann for the points that he needs for level 7, and returns her request to give them.</summary>
    ApiRequest<MatchCreationResponse> PrepareDonation(int bobsReputation, int annsReputation)
    {
        BefriendBob(bobsReputation);
        SetReputation(Ann, annsReputation);
        return ApiHelper.AcceptPointsRequest(GetDonationRequests().Single().Id);
    }

    /// <summary>Ann would have to give half of the 20 points that Bob needs, but would then fall below level 6.</summary>
    [Fact]
    public void Managers_cannot_donate_reputation_that_they_need_to_keep_their_level()
    {
        var donate = PrepareDonation(bobsReputation: level7 - 20, annsReputation: level6 + 9);

        Assert.NotEqual("", GetDonationRequests().Single().WhyNotGive);
        Game.ExpectRefusal(donate, "You need these points to keep your level.");
    }

    /// <summary>Ann pays half of the points that Bob needs for the next level, and the game adds the rest.</summary>
    [Fact]
    public void Donated_reputation_lifts_a_friend_to_the_next_level()
    {
        BefriendBob(bobsReputation: level7 - 20);
        Assert.Equal(6, Reputations.LevelOf(Bob));
        int annsReputationBefore = Ann.Reputation;

        Game.ExpectSuccess(ApiHelper.AcceptPointsRequest(GetDonationRequests().Single().Id));

        Assert.Equal(7, Reputations.LevelOf(Bob));
        Assert.Equal(annsReputationBefore - 10, Ann.Reputation);
    }

    /// <summary>Ann gives half of the 21 points that Bob needs, rounded down, and the game adds the rest.</summary>
    [Fact]
    public void Managers_can_donate_all_the_reputation_that_they_do_not_need_to_keep_their_level()
    {
        var donate = PrepareDonation(bobsReputation: level7 - 21, annsReputation: level6 + 10);

        Game.ExpectSuccess(donate);

        Assert.Equal(level6, Ann.Reputation);
        Assert.Equal(level7, Bob.Reputation);
    }

    [Fact]
    public void Reputation_can_be_donated_only_once_for_each_request()
    {
        var donate = PrepareDonation(bobsReputation: level7 - 20, annsReputation: level6 + 20);

        Game.ExpectSuccess(donate);
        Game.ExpectRefusal(donate, "This request is no longer open.");
    }

    [Fact]
    public void Request_for_reputation_is_withdrawn_if_the_manager_reaches_the_next_level()
    {
        const int MissingPoints = 20;
        BefriendBob(bobsReputation: level7 - MissingPoints);
        Assert.Contains(World.Notices.NoticesOf(Ann), IsRequest);

        ChangeWorld(() => World.Reputations.Earn(Bob, MissingPoints, ""));

        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsRequest);

        static bool IsRequest(Notice notice) => notice.Message.EndsWith("Will you help?");
    }

    [Fact]
    public void Blocking_a_manager_removes_the_notices_of_that_managers_requests()
    {
        SignUp("Bob Ray");
        // Bob would like to exchange leagues with Ann
        ChangeWorld(() => World.LeagueSwapRequests.Ask(Bob, Ann));
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Page == PageNames.PendingRequests);

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), notice => notice.Page == PageNames.PendingRequests);
    }

    [Fact]
    public void Blocking_a_manager_removes_what_they_have_written_from_the_inbox()
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() => World.Managers.Edit(Bob).MemberUntil = long.MaxValue);
        BecomeFriends(Ann, Bob);
        int chat = OpenPrivateChat(bobsGame, with: Ann).ChatBoxId;
        bobsGame.ExpectSuccess(ApiHelper.SendChatMessage(chat, "Loser", startingMessageId: 0, tags: "", messageId: ""));
        bobsGame.ExpectSuccess(ApiHelper.CreatePressRelease("York Rams laugh at Ann Lee", "Everybody does."));
        Assert.Equal(3, World.Notices.NoticesOf(Ann).Count(IsAboutBob));

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsAboutBob);

        static bool IsAboutBob(Notice notice) =>
            notice.Message.Contains("Bob Ray") || notice.Message.Contains("York Rams");
    }

    [Fact]
    public void Friends_of_friends_include_friends_of_computer_managers()
    {
        var friend = FindComputerManager(Personality.Warm);
        BecomeFriends(Manager, friend);

        var friendsOfFriend = ListFriendsOfFriends();

        Assert.NotEmpty(friendsOfFriend);
        Assert.All(friendsOfFriend, other => Assert.Equal(1, other.MutualFriendCount));
        Assert.DoesNotContain(friendsOfFriend, other => other.Id == Manager.Id || other.Id == friend.Id);
    }

    /// <summary>New managers can only play friendlies against clubs above the lowest division.</summary>
    [Fact]
    public void Friends_of_friends_who_only_play_friendlies_are_marked()
    {
        BecomeFriends(Manager, FindComputerManager(Personality.Warm));

        var friendsOfFriend = ListFriendsOfFriends();

        var marked = friendsOfFriend.FindAll(other => other.OnlyFriendliesReason != "");
        Assert.NotEmpty(marked);
        Assert.Equal(friendsOfFriend.FindAll(OnlyPlaysFriendlies), marked);

        bool OnlyPlaysFriendlies(User other) => !Game.Send(ApiHelper.GetTeamPage(other.TeamId)).CanPlayPaidMatches;
    }

    /// <summary>
    /// New managers can't play for stakes against clubs above the lowest division, unless the managers are friends.
    /// </summary>
    [Fact]
    public void New_manager_can_play_for_stakes_against_a_friend_in_a_high_division()
    {
        var friend = World.Managers.First(manager =>
            manager.IsComputer && World.Challenges.CanOnlyPlayFriendlies(OwnClub, World.Clubs[manager.ClubId])
        );
        BecomeFriends(Manager, friend);

        string reasonAgainstStakes = ListFriends(Game).Single().OnlyFriendliesReason;
        Assert.Equal("", reasonAgainstStakes);
    }

    List<string> ListStrangers() =>
        Game.Send(ApiHelper.GetInvitableFriends()).Friends.ConvertAll(stranger => stranger.Id);

    [Fact]
    public void Managers_of_the_same_league_are_suggested_as_friends()
    {
        var league = World.Leagues[OwnClub.LeagueId];
        var rivals = league.Table.ConvertAll(standing => World.ManagerOf(standing.ClubId));
        rivals.Remove(Manager);

        var suggestedIds = ListStrangers();

        Assert.NotEmpty(rivals);
        Assert.All(rivals, rival => Assert.Contains($"{rival.Id}", suggestedIds));
    }

    [Fact]
    public void Several_strangers_can_be_invited_together_but_only_once()
    {
        var strangers = ListStrangers();
        var invited = strangers.Take(3).ToList();

        Game.ExpectSuccess(ApiHelper.InviteFriends(string.Join(',', invited)));

        Assert.Equal(strangers.Count - invited.Count, ListStrangers().Count);
        Game.ExpectRefusal(ApiHelper.InviteFriends(invited[0]), "You've already invited them. Choose somebody else!");
    }
}
