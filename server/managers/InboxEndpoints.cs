/*
 * Answers the game's requests about notices and pending requests, and turns stored notices into
 * cards that the game can show. The constructor binds each API call to a handler; handlers that
 * open a page first update the read state and then build the answer. The static builders take the
 * world as a parameter, so other classes can use them without an instance, as ManagerSummaries
 * does for its urgent notice. A card's page, button, picture and arguments all derive from the
 * page name and ID stored in the notice, checked against what still exists in the world.
 */
namespace Vantrel.Server;

/// <summary>The operations of the inbox: notices and pending requests.</summary>
sealed class InboxEndpoints : Endpoints
{
    /// <summary>
    /// Sets both the size of the slice and the test for further notices in CreatePage, so the two
    /// stay in step.
    /// </summary>
    const int RowsPerPage = 15;

    public InboxEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetNotifications).To(OpenInbox);
        // Reading a notice and seeing its banner differ only in the action passed along;
        // MarkNotice does the lookup for both.
        Map(ApiHelper.MarkNotificationAsRead).To((manager, id) => MarkNotice(manager, id, World.Notices.MarkRead));
        Map(ApiHelper.GetAssistantMessages)
            .To(manager => new AssistantMessagesData
            {
                Messages = world.Notices.NewOf(manager).ConvertAll(notice => CreateCard(notice, world)),
            });
        Map(ApiHelper.MarkBannerSeen).To((manager, id) => MarkNotice(manager, id, World.Notices.OnBannerSeen));
        Map(ApiHelper.GetPendingRequests).To(OpenPendingRequests);
    }

    /// <summary>
    /// The inbox is reported as opened before the page is built, so the cards show the state that
    /// this leaves behind.
    /// </summary>
    NotificationPage OpenInbox(Manager manager, int offset)
    {
        World.Notices.OnInboxOpened(manager);
        return CreatePage(manager, World, offset);
    }

    /// <summary>
    /// Opening the page settles the notices that lead to it, whether or not the requests themselves
    /// are answered.
    /// </summary>
    PendingRequestsData OpenPendingRequests(Manager manager)
    {
        World.Notices.MarkRead(manager, PageNames.PendingRequests);
        return CreatePendingRequests(manager, World);
    }

    /// <summary>
    /// With 40 notices and offset 15, this returns the 16th to the 30th and reports more, as 40
    /// &gt; 30. With exactly 30 it reports none, and an offset past the end gives an empty page.
    /// </summary>
    public static NotificationPage CreatePage(Manager manager, World world, int offset)
    {
        var notices = world.Notices.NoticesOf(manager);
        return new()
        {
            Notifications = notices.Skip(offset).Take(RowsPerPage).Select(notice => CreateCard(notice, world)).ToList(),
            HasMoreNotifications = notices.Count > offset + RowsPerPage,
        };
    }

    /// <summary>The pending requests that the manager has received or sent.</summary>
    public static PendingRequestsData CreatePendingRequests(Manager manager, World world)
    {
        // The challenge cards come with the object that holds them; the other kinds of request are
        // then filled into the same object.
        var requests = ChallengeCards.CreatePendingRequests(manager, world);
        requests.DonationRequests = world
            .DonationRequests.OpenRequestsTo(manager)
            .ConvertAll(world.DonationRequests.CreateCard);
        requests.LeagueSwitchRequests = world
            .LeagueSwapRequests.ReceivedBy(manager)
            .ConvertAll(request => world.LeagueSwapRequests.CreateCard(request, manager));
        // Received and sent requests share one card method, which is why the manager is passed
        // along with each request.
        requests.SentLeagueSwitchRequests = world
            .LeagueSwapRequests.SentBy(manager)
            .ConvertAll(request => world.LeagueSwapRequests.CreateCard(request, manager));
        return requests;
    }

    public static Notification CreateCard(Notice notice, World world)
    {
        // The page is settled first because the button follows from it: a notice whose subject is
        // gone gets neither a page nor a special label.
        string page = PageOf(notice, world);
        // Notices carry the world's time, so it is converted before the age is taken from the real
        // Unix clock.
        long createdAt = world.Clock.UnixOf(notice.At);
        return new()
        {
            Id = notice.Id,
            Message = MessageOf(notice, world),
            IsRead = notice.IsRead,
            PageName = page,
            PageButtonLabel = ButtonOf(page),
            ImageLink = PictureOf(notice, world),
            PageArguments = notice.PageId == 0 ? new() : PageArguments.Of((KeyOf(notice.Page), notice.PageId)),
            CreatedAt = createdAt,
            CreationTimeText = Quantity.Ago(world.Clock.Unix - createdAt),
        };
    }

    /// <summary>The text of a notice. An unread notice about a chat also quotes the latest message.</summary>
    static string MessageOf(Notice notice, World world)
    {
        // Only unread chat notices go on to the quote. A notice "New message." with the latest
        // text "Hi" becomes "New message: “Hi”"; if no unread message is found, the stored text
        // stays.
        if (notice.IsRead || notice.Page != PageNames.Chats)
            return notice.Message;
        var latestMessage = world.ChatNews.LatestUnreadMessage(world.Managers[notice.ManagerId], notice.PageId);
        return latestMessage == null ? notice.Message : $"{notice.Message.TrimEnd('.')}: “{latestMessage.Text}”";
    }

    /// <summary>
    /// The chat page expects its ID under another argument name than the other pages do.
    /// </summary>
    static string KeyOf(string page) => page == PageNames.Chats ? "req_chat_box_id" : "id";

    /// <summary>
    /// The page that a notice opens, or empty if there is nothing left to open. A notice about a line-up opens the match
    /// once it has begun.
    /// </summary>
    static string PageOf(Notice notice, World world)
    {
        // This check must come first: it ensures that the match of a line-up notice exists before
        // the next step looks it up by index.
        if (!HasSubject(notice, world))
            return "";
        bool hasMatchBegun =
            notice.Page == PageNames.Lineup && world.Matches[notice.PageId].Status != MatchStatus.Future;
        return hasMatchBegun ? PageNames.Match : notice.Page;
    }

    /// <summary>Whether what a notice is about still exists, and its reader may see it.</summary>
    static bool HasSubject(Notice notice, World world)
    {
        // Pages not listed below count as present. A match summary may belong to either of two
        // tables, and an alliance notice with ID 0 names no particular alliance, so it passes
        // without a lookup.
        int id = notice.PageId;
        return notice.Page switch
        {
            PageNames.Lineup or PageNames.Match => world.Matches.Find(id) != null,
            PageNames.MatchSummary => world.Matches.Find(id) != null || world.FiveOvers.Find(id) != null,
            PageNames.Player or PageNames.PlayerAuction or PageNames.AuctionPopup => world.Cricketers.Find(id) != null,
            PageNames.Tournament => world.Cups.Find(id) != null,
            PageNames.AllianceMatchDay => world.CupTies.Find(id) != null,
            PageNames.FantasyDay => world.FantasyDays.Find(id) != null,
            PageNames.ForumPost => world.ForumThreads.Find(id) is { } post
                && world.Forum.CanRead(world.Managers[notice.ManagerId], post),
            PageNames.Alliance => id == 0 || world.AllianceTable.Find(id) != null,
            _ => true,
        };
    }

    /// <summary>The label of the button that leads to a page, or empty for the default.</summary>
    static string ButtonOf(string page) =>
        page switch
        {
            PageNames.PendingRequests => "Answer",
            PageNames.Lineup => "Set line-up",
            PageNames.PlayerAuction or PageNames.AuctionPopup => "To the auction",
            PageNames.Chats => "Read",
            _ => "",
        };

    /// <summary>
    /// The order of the arms matters, because a guarded arm that finds nothing falls through to a
    /// later one. A pending request without a club ends at the players picture, and a match without
    /// a crest at the matches picture, while a line-up without a crest goes on to the last arm.
    /// </summary>
    static string PictureOf(Notice notice, World world) =>
        notice.Page switch
        {
            PageNames.Team or PageNames.PendingRequests when world.Clubs.Find(notice.PageId) is { } club =>
                TeamCards.FaceOf(world.Managers[club.ManagerId], world),
            PageNames.Chats when world.Chats.ConversationOf(notice.PageId) is { } conversation => TeamCards.FaceOf(
                world.Managers[conversation.OtherIdOf(world.Managers[notice.ManagerId])],
                world
            ),
            PageNames.MatchSummary
            or PageNames.Lineup
            or PageNames.Match when FindOpponentCrest(notice, world) is { } crest => crest,
            PageNames.MatchSummary or PageNames.Match => "LevelUp/matches",
            PageNames.League => "LevelUp/league",
            PageNames.FantasyDay => "Sprites/TeamNew/trophy_world_cup",
            PageNames.Alliance or PageNames.AllianceMatchDay => "LevelUp/alliance",
            PageNames.Stadium => "LevelUp/stadium",
            PageNames.Finances => "LevelUp/finances",
            PageNames.Scout => "LevelUp/scout",
            PageNames.PlayerAuction or PageNames.AuctionPopup => "LevelUp/auction",
            PageNames.Player or PageNames.PendingRequests or PageNames.Friends => "LevelUp/players",
            _ => FindTrophy(notice, world) ?? "LevelUp/forum",
        };

    /// <summary>
    /// The crest of the opponent in the match that a notice is about. Null if the manager's own team doesn't play in it.
    /// </summary>
    static string? FindOpponentCrest(Notice notice, World world)
    {
        // The pattern turns away both a missing match and one that has an all-star league.
        if (world.Matches.Find(notice.PageId) is not { AllStarLeagueId: 0 } match)
            return null;
        int clubId = world.Managers[notice.ManagerId].ClubId;
        // Membership is tested before the opponent is asked for, since the notice may concern a
        // match between two other clubs.
        return match.Has(clubId) ? world.Clubs[match.OpponentOf(clubId)].Logo : null;
    }

    /// <summary>The trophy of the cup to whose page a notice leads, or null if it leads to another page.</summary>
    static string? FindTrophy(Notice notice, World world)
    {
        var kind = world.MatchKinds.FindAll<CupKind>().FirstOrDefault(kind => kind.Page == notice.Page);
        if (kind == null)
            return null;
        // If the cup is gone, a blank one of the same kind stands in, so the notice still gets a
        // trophy.
        var cup = world.Cups.Find(notice.PageId) ?? new() { Kind = kind.Name };
        return $"Sprites/TeamNew/trophy_{kind.TrophyOf(cup, place: 1)}";
    }

    ApiResponse MarkNotice(Manager manager, int id, Action<Notice> mark)
    {
        // The search covers only the manager's own notices, so an unknown ID or one of somebody
        // else's changes nothing and gets the same empty answer.
        if (World.Notices.NoticesOf(manager).Find(notice => notice.Id == id) is { } notice)
            mark(notice);
        return new();
    }
}
