namespace Vantrel.Server;

/// <summary>The operations for following and blocking managers, and for what friends give each other.</summary>
sealed class FriendsEndpoints : Endpoints
{
    /// <summary>
    /// If there are more new friends than this, a message gives only their number and not their names.
    /// </summary>
    const int MaxNamed = 3;

    const int MaxInvited = 40;

    /// <summary>The number of mutual friends on the cards of lists that don't show it.</summary>
    const int NoMutualFriendsShown = -1;

    public FriendsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.FollowTeam)
            .To((manager, team) => new() { Message = World.Friendships.Follow(manager, ManagerOf(team)) });
        Map(ApiHelper.UnfollowTeam).To(Unfollow);
        Map(ApiHelper.BlockTeam).To(Block);
        Map(ApiHelper.UnblockTeam).To(Unblock);
        Map(ApiHelper.GiveGlintcoins).To(Give);
        Map(ApiHelper.GetFriends).To(OpenFriends);
        Map(ApiHelper.GetFacebookFriends).To(OpenFriends);
        Map(ApiHelper.GetFriendsOfFriends).To(ShowFriendsOfFriends);
        Map(ApiHelper.GetInvitableFriends)
            .To(manager => new FriendProfilesData
            {
                Friends = World.Friendships.SuggestFriends(manager).ConvertAll(CreateCard),
            });
        Map(ApiHelper.InviteFriends).To(Invite);
        Map(ApiHelper.AcceptPointsRequest)
            .To(
                (manager, id) =>
                    new MatchCreationResponse { MatchId = -1, Message = World.DonationRequests.Give(manager, id) }
            );
        Map(ApiHelper.RejectPointsRequest).To(RefuseDonation);
        Map(ApiHelper.RequestContactDetails).To(AskForContact);
    }

    Manager ManagerOf(int clubId) => World.Managers[FindClub(clubId).ManagerId];

    ApiResponse Unfollow(Manager manager, int clubId)
    {
        var other = ManagerOf(clubId);
        World.Friendships.Unfollow(manager, other);
        return new() { Message = $"You no longer follow {other.Name}." };
    }

    ApiResponse Block(Manager manager, int clubId)
    {
        var other = ManagerOf(clubId);
        World.Blocks.Add(manager, other);
        return new() { Message = $"{other.Name} has been added to your block list." };
    }

    ApiResponse Unblock(Manager manager, int clubId)
    {
        var other = ManagerOf(clubId);
        World.Blocks.Remove(manager, other);
        return new() { Message = $"{other.Name} can write to you again." };
    }

    ApiResponse Give(Manager manager, int id, int glintcoins)
    {
        var other = World.Managers.Find(id) ?? throw new Refusal("There is no such manager.");
        World.Gifts.Give(manager, other, glintcoins);
        return new() { Message = $"You gave {other.Name} {Quantity.Of(glintcoins, "Glintcoin")}." };
    }

    /// <summary>Lists one page of the manager's friends. Those who are online come first.</summary>
    FriendsPage OpenFriends(Manager manager, int limit, int offset)
    {
        World.Notices.MarkRead(manager, PageNames.Friends);
        return ShowFriends(manager, limit, offset);
    }

    /// <summary>
    /// Lists some of the manager's friends. The first part of the list also contains the followers who are waiting to
    /// be followed back. Friends who no longer play come last.
    /// </summary>
    FriendsPage ShowFriends(Manager manager, int limit, int offset)
    {
        var friends = World
            .Friendships.FriendsOf(manager)
            .OrderByDescending(friend => friend.IsComputer ? World.Clock.Today : friend.Logins.LastDay)
            .Select(friend => (friend, NoMutualFriendsShown))
            .ToList();
        var page = CreatePage(manager, friends, limit, offset);
        page.DonationRequests = World
            .DonationRequests.OpenRequestsTo(manager)
            .ConvertAll(World.DonationRequests.CreateCard);
        if (offset == 0)
            page.Followers = World
                .Friendships.WaitingFollowersOf(manager)
                .ConvertAll(follower => CreateCard(manager, follower, NoMutualFriendsShown));
        World.FriendRewards.AddTo(page, manager);
        return page;
    }

    FriendsPage ShowFriendsOfFriends(Manager manager, int limit, int offset)
    {
        var page = CreatePage(manager, World.Friendships.FriendsOfFriends(manager), limit, offset);
        World.FriendRewards.AddTo(page, manager);
        return page;
    }

    /// <summary>Creates one part of a list of managers. Those who are online come first.</summary>
    FriendsPage CreatePage(Manager reader, List<(Manager Manager, int MutualFriends)> people, int limit, int offset)
    {
        var listed = people
            .OrderByDescending(person => person.Manager.IsOnline(World.Clock.Unix))
            .Skip(offset)
            .Take(limit)
            .ToList();
        var cards = listed.ConvertAll(person => CreateCard(reader, person.Manager, person.MutualFriends));
        // the game refreshes the list when one of the managers begins a match
        var nextMatch = listed
            .SelectMany(person => World.MatchesAheadOf(person.Manager.ClubId))
            .MinBy(match => match.StartsAt);
        return new()
        {
            OnlineFriends = cards.FindAll(card => card.IsOnline),
            OfflineFriends = cards.FindAll(card => !card.IsOnline),
            HasMoreFriends = people.Count > offset + limit,
            SecondsUntilNextMatch = nextMatch == null ? 0 : Math.Max(1, World.Clock.SecondsTo(nextMatch.StartsAt)),
            BlitzFee = QuickMatches.BlitzFee,
            IsFacebookConnected = reader.FacebookId != "",
        };
    }

    /// <summary>Describes a manager, and what the reader can do with them.</summary>
    User CreateCard(Manager reader, Manager manager, int mutualFriends)
    {
        var ownClub = ClubOf(reader);
        var club = ClubOf(manager);
        var strength = Strength.Of(club, World);
        var user = TeamCards.Create(club, World).User;
        user.BattingStars = Rounding.ToWholeStars(strength.Batting);
        user.BowlingStars = Rounding.ToWholeStars(strength.Bowling);
        user.DivisionText = World.Leagues.Find(club.LeagueId)?.DivisionName ?? "No league";
        user.TeamNetWorth = NetWorth.Of(club, World).Total;
        user.MutualFriendCount = mutualFriends;
        user.LiveMatchId = FindLiveMatch(manager, ownClub)?.Id ?? 0;
        user.AllowsFacebookIdRequest = World.ContactQuestions.CanAsk(reader, manager, onWhatsapp: false);
        user.AllowsWhatsappIdRequest = World.ContactQuestions.CanAsk(reader, manager, onWhatsapp: true);
        AddChallenges(user, ownClub, club);
        return user;
    }

    /// <summary>Adds which challenges the reader can send, and why not the others.</summary>
    void AddChallenges(User user, Club ownClub, Club club)
    {
        user.WhyNoFriendly = World.Challenges.WhyNoFriendly(ownClub, club);
        user.CanBeChallengedForFriendly = user.WhyNoFriendly == "";
        user.WhyNoSeries = World.Challenges.WhyNoRequest(ownClub, club, isSeries: true);
        user.OnlyFriendliesReason = World.Challenges.WhyNotChallenge(ownClub, club);
        user.IsWinCounted = World.Challenges.IsWinCounted(ownClub, club);
    }

    /// <summary>
    /// Returns the match that a manager is playing, or null. A manager may play several matches at once: one against
    /// the reader's club comes first, then the one that the manager is watching.
    /// </summary>
    ClubMatch? FindLiveMatch(Manager manager, Club readersClub) =>
        World
            .MatchesOf(manager.ClubId)
            .Where(match => match.Status == MatchStatus.Live)
            .OrderByDescending(match => match.Has(readersClub.Id))
            .ThenByDescending(match => World.Connections.IsListening(manager, Rooms.OfMatch(match.Id)))
            .FirstOrDefault();

    /// <summary>
    /// Adds the actions that a club's page offers for the club's manager, such as following or blocking them.
    /// </summary>
    public static void AddActions(TeamPage page, Manager manager, Manager other, World world)
    {
        if (manager == other)
            return;
        page.CanFollow = !world.Friendships.Follows(manager, other);
        page.IsFriend = world.Friendships.AreFriends(manager, other);
        page.CanBlock = true;
        page.IsBlocked = world.Blocks.HasBlocked(manager, other);
        page.CanInviteToTournament = world.TournamentInvitations.CanInvite(manager, other);
        page.TransferableGlintcoins = world.Gifts.MaxGiftFor(manager, other);
    }

    FriendProfile CreateCard(Manager manager) =>
        new()
        {
            Id = $"{manager.Id}",
            Name = manager.Name,
            Picture = new() { Source = new() { Url = TeamCards.FaceOf(manager, World) } },
        };

    /// <summary>Follows several managers at once, each of whom gets a notice.</summary>
    /// <param name="ids">The managers' IDs, separated by commas.</param>
    ApiResponse Invite(Manager manager, string ids)
    {
        var suggested = World.Friendships.SuggestFriends(manager);
        var invitedIds = ids.Split(',').Select(Fields.ParseNumber).Distinct().Take(MaxInvited);
        var invited = invitedIds.Select(id => suggested.Find(other => other.Id == id)).OfType<Manager>().ToList();
        if (invited.Count == 0)
            throw new Refusal("You've already invited them. Choose somebody else!");
        foreach (var other in invited)
            World.Friendships.Follow(manager, other);
        var newFriends = invited.FindAll(other => World.Friendships.AreFriends(manager, other));
        return new() { Message = DescribeNewFriends(newFriends) };
    }

    static string DescribeNewFriends(List<Manager> friends)
    {
        if (friends.Count == 0)
            return "";
        if (friends.Count > MaxNamed)
            return $"You have {friends.Count} new friends!";
        var names = friends.Select(friend => friend.Name);
        return $"{Format.List(["You", .. names])} are friends now!";
    }

    ApiResponse AskForContact(Manager manager, int clubId, bool onWhatsapp)
    {
        var friend = ManagerOf(clubId);
        World.ContactQuestions.Ask(manager, friend, onWhatsapp);
        return new() { Message = $"We've asked {friend.Name}. You'll get the answer in your chat." };
    }

    MatchCreationResponse RefuseDonation(Manager manager, int id)
    {
        World.DonationRequests.Refuse(manager, id);
        return new() { MatchId = -1, Message = "Another time, then." };
    }
}
