/*
 * Answers the requests of the friends pages. The constructor ties each route to a handler, which
 * finds the managers concerned, leaves the rules to components of World such as Friendships,
 * Blocks, Gifts and Favours, and returns a message or a page. A Refusal thrown on the way ends a
 * handler before its message is made. Both lists of friends go through Page, which sorts and cuts
 * the list, and Write, which makes a card for each person left. The static Enter stands apart and
 * fills in a club's page.
 */
namespace Vantrel.Server;

/// <summary>The operations for following and blocking managers, and for what friends give each other.</summary>
sealed class FriendsArea : Area
{
    /// <summary>The number of new friends up to which a message names each of them.</summary>
    const int MostNamed = 3;

    /// <summary>
    /// The number of different ids that count in one invitation; those after it are dropped without
    /// a message.
    /// </summary>
    const int MostInvited = 40;

    public FriendsArea(World world) : base(world)
    {
        On(ApiHelper.FollowRequest).Answer((manager, team) => new() { Message = World.Friendships.Follow(manager, ManagerOf(team)) });
        On(ApiHelper.UnfollowRequest).Answer(Unfollow);
        On(ApiHelper.TeamIgnore).Answer(Block);
        On(ApiHelper.TeamRemoveIgnore).Answer(Unblock);
        On(ApiHelper.GiftCredits).Answer(Give);
        On(ApiHelper.FriendsInvite).Answer(ShowFriends);
        On(ApiHelper.FriendsDashboardActivity).Answer(ShowFriends);
        On(ApiHelper.FriendsOfFriends).Answer(ShowTheirFriends);
        On(ApiHelper.GetInvitableFriends).Answer(manager => new FacebookInvitesData { Data = World.Friendships.Strangers(manager).ConvertAll(Write) });
        On(ApiHelper.InviteFriends).Answer(Invite);
        // The id is that of a points request. Favours looks for it only among the requests to this
        // manager that they haven't refused, so nobody can answer a request to somebody else.
        On(ApiHelper.AcceptDonationRequestUrl).Answer((manager, id) => new ChallengeRequestData { MatchId = -1, Message = World.Favours.Give(manager, id) });
        On(ApiHelper.RejectDonationRequestUrl).Answer(RefuseFavour);
        On(ApiHelper.RequestSocialId).Answer((manager, team, onWhatsapp) =>
        {
            var friend = ManagerOf(team);
            // Throws a Refusal if the friend doesn't allow the question, or if the same question
            // from this manager is still the latest message in the chat, so the reply below is
            // only given when a question was written.
            World.ContactQuestions.Ask(manager, friend, onWhatsapp);
            return new() { Message = $"{friend.Name} has been asked. The answer comes in your chat." };
        });
    }

    /// <summary>
    /// The team routes carry the number of a club, not of a manager, so it has to be translated
    /// before World.Managers can be used.
    /// </summary>
    Manager ManagerOf(int clubId) => World.Managers[FindClub(clubId).ManagerId];

    ResponseDataModel Unfollow(Manager manager, int clubId)
    {
        var other = ManagerOf(clubId);
        World.Friendships.Unfollow(manager, other);
        return new() { Message = $"You don't follow {other.Name} any more." };
    }

    ResponseDataModel Block(Manager manager, int clubId)
    {
        var other = ManagerOf(clubId);
        World.Blocks.Add(manager, other);
        return new() { Message = $"{other.Name} has been added to your block list." };
    }

    ResponseDataModel Unblock(Manager manager, int clubId)
    {
        var other = ManagerOf(clubId);
        World.Blocks.Remove(manager, other);
        return new() { Message = $"{other.Name} can write to you again." };
    }

    ResponseDataModel Give(Manager manager, int id, int glintcoins)
    {
        // This id is a manager's own number, unlike in the handlers above, so it must not go
        // through ManagerOf.
        var other = World.Managers.Find(id) ?? throw new Refusal("There is no such manager.");
        World.Gifts.Give(manager, other, glintcoins);
        return new() { Message = $"You have given {other.Name} {Quantity.Of(glintcoins, "Glintcoin")}." };
    }

    /// <summary>Lists the manager's friends. Those who are online come first, and may fill more than one page.</summary>
    DashboardFbFriendsData ShowFriends(Manager manager, int limit, int offset)
    {
        // No mutual friends are counted for direct friends: -1 is passed on to the cards in place
        // of a count.
        var page = Page(manager, World.Friendships.Of(manager).ConvertAll(friend => (friend, Mutual: -1)), limit, offset);
        page.DonationRequests = World.Favours.AskedOf(manager).ConvertAll(World.Favours.Write);
        // Followers come only with the first page, or each further page would bring them again.
        if (offset == 0) page.Followers = World.Friendships.Waiting(manager).ConvertAll(other => Write(manager, other, mutual: -1));
        World.Notices.See(manager, PageNames.Friends);
        World.FriendRewards.Enter(page, manager);
        return page;
    }

    DashboardFbFriendsData ShowTheirFriends(Manager manager, int limit, int offset)
    {
        var page = Page(manager, World.Friendships.Around(manager), limit, offset);
        World.FriendRewards.Enter(page, manager);
        return page;
    }

    /// <summary>
    /// Needs the whole list, not a part of it, because the order and the button for more depend on
    /// it. With 25 people, a limit of 10 and an offset of 20, the last 5 are shown, and there is no
    /// button as 25 isn't above 30.
    /// </summary>
    DashboardFbFriendsData Page(Manager reader, List<(Manager Manager, int Mutual)> people, int limit, int offset)
    {
        // Sorting comes before cutting, or online friends from the end of the list would miss the
        // first page. The sort is stable, so people who are equally online keep the order of the
        // given list.
        var some = people.OrderByDescending(one => one.Manager.IsOnline(World.Clock.Unix)).Skip(offset).Take(limit).ToList();
        // A lookup gives an empty sequence for a missing key, so both lists below work even if
        // nobody is online or everybody is.
        var shown = some.Select(one => Write(reader, one.Manager, one.Mutual)).ToLookup(user => user.IsOnline);
        // Only the people on this page count. Without a match ahead this is null and NextMatchIn
        // becomes 0; a match that is due right now gives at least 1, so that it can't be mistaken
        // for none.
        var next = some.SelectMany(one => World.MatchesAheadOf(one.Manager.ClubId)).MinBy(match => match.StartsAt);
        return new()
        {
            OnlineFriends = [.. shown[true]], OfflineFriends = [.. shown[false]], ShowLoadMoreButton = people.Count > offset + limit,
            NextMatchIn = next == null ? 0 : Math.Max(1, World.Clock.SecondsTo(next.StartsAt)),
            BlitzMatchCreditsMultiplier = QuickMatches.BlitzFee, FacebookConnected = reader.FacebookId != "",
        };
    }

    /// <summary>
    /// Makes the card of a manager as the reader sees it, so it can't be reused for another reader.
    /// LiveMatchId is 0 if the club has no live match.
    /// </summary>
    User Write(Manager reader, Manager manager, int mutual)
    {
        var club = ClubOf(manager);
        var user = TeamCards.Create(club, World).User;
        var strength = Strength.Of(club, World);
        (user.BattingStars, user.BowlingStars) = (Rounding.WholeStars(strength.Batting), Rounding.WholeStars(strength.Bowling));
        user.Division = World.Leagues.Find(club.LeagueId)?.DivisionName ?? "No league yet";
        (user.TeamNetworth, user.FacebookFriendsCount) = (Networth.Of(club, World).Total, mutual);
        var own = World.Clubs[reader.ClubId];
        // a match against the reader comes first, then the one that the other manager is watching
        user.LiveMatchId = World.MatchesOf(club.Id).Where(match => match.Status == MatchStatus.Live).OrderByDescending(match => match.Has(own.Id))
            .ThenByDescending(match => World.Lines.Listens(manager, Rooms.OfMatch(match.Id))).FirstOrDefault()?.Id ?? 0;
        user.CannotChallengeForFriendlyReason = World.Challenges.WhyNoFriendly(own, club);
        // An empty reason means that the challenge is allowed. The flag is derived from the
        // reason, so the two can't contradict each other.
        user.CanBeChallengedForFriendly = user.CannotChallengeForFriendlyReason == "";
        user.CannotAskForSeriesReason = World.Challenges.WhyNoRequest(own, club, isSeries: true);
        user.CannotChallengeReason = World.Challenges.WhyApart(own, club);
        user.WillAchievementsGetCount = World.Challenges.Counts(own, club);
        user.AllowsFacebookIdRequest = World.ContactQuestions.MayAsk(reader, manager, onWhatsapp: false);
        user.AllowsWhatsappIdRequest = World.ContactQuestions.MayAsk(reader, manager, onWhatsapp: true);
        return user;
    }

    /// <summary>Adds to a club's page what the reader can do about the club's manager, such as following or blocking them.</summary>
    public static void Enter(TeamPage page, Manager manager, Manager other, World world)
    {
        // On the manager's own club page, these fields keep their initial values.
        if (manager == other) return;
        (page.ShowFollowButton, page.IsFriend) = (!world.Friendships.Follows(manager, other), world.Friendships.AreFriends(manager, other));
        (page.ShowIgnoreButton, page.TeamIgnoredByUser) = (true, world.Blocks.Has(manager, other));
        page.ShowFrenemyButton = world.TournamentInvitations.MayAsk(manager, other);
        page.TransferableCredits = world.Gifts.MostFor(manager, other);
    }

    /// <summary>
    /// The Id is the manager's number as text, since Invite compares the numbers it gets with those
    /// of managers, not of clubs.
    /// </summary>
    static FacebookUserInfo Write(Manager manager) =>
        new() { Id = $"{manager.Id}", Name = manager.Name, Picture = new() { Data = new() { Url = TeamCards.FaceOf(manager) } } };

    /// <summary>Follows several managers at once, each of whom gets a notice.</summary>
    ResponseDataModel Invite(Manager manager, string ids)
    {
        // Fetched before anybody is followed. Only managers in this list can be invited; other ids
        // are skipped below.
        var strangers = World.Friendships.Strangers(manager);
        // Repeated ids are removed before the limit applies, so "7,7,9" uses up two places, but an
        // id that isn't a stranger's still takes one. Find returns null for such an id, and OfType
        // drops it.
        var invited = ids.Split(',').Select(Fields.NumberIn).Distinct().Take(MostInvited)
            .Select(id => strangers.Find(stranger => stranger.Id == id)).OfType<Manager>().ToList();
        if (invited.Count == 0) throw new Refusal("You have invited them already. Choose somebody else!");
        foreach (var other in invited) World.Friendships.Follow(manager, other);
        // Friends follow each other, so this can only be asked after the loop: it finds those who
        // had been following the manager already.
        var friends = invited.FindAll(other => World.Friendships.AreFriends(manager, other));
        // Three new friends are named, four are only counted, and without any the message stays
        // empty although the invitations have gone out.
        return new()
        {
            Message = friends.Count == 0 ? ""
                : friends.Count > MostNamed ? $"{friends.Count} managers who follow you are your friends now!"
                : $"{Format.List(["You", .. friends.Select(friend => friend.Name)])} are friends now!",
        };
    }

    ChallengeRequestData RefuseFavour(Manager manager, int id)
    {
        // The request stays stored as refused, which keeps its sender from asking this manager
        // again before reaching the level. Refusing it a second time throws a Refusal.
        World.Favours.Refuse(manager, id);
        return new() { MatchId = -1, Message = "Another time, then." };
    }
}
