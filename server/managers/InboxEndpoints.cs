namespace Vantrel.Server;

/// <summary>The operations of the inbox: notices and pending requests.</summary>
sealed class InboxEndpoints : Endpoints
{
    const int RowsPerPage = 15;

    public InboxEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetNotifications)
            .To(
                (manager, offset) =>
                {
                    world.Notices.OnInboxOpened(manager);
                    return PageOf(manager, world, offset);
                }
            );
        Map(ApiHelper.MarkNotificationAsRead).To((manager, id) => Mark(manager, id, World.Notices.MarkRead));
        Map(ApiHelper.GetAssistantMessages)
            .To(manager => new AssistantMessagesData
            {
                Messages = world.Notices.NewOf(manager).ConvertAll(notice => CreateCard(notice, world)),
            });
        Map(ApiHelper.MarkBannerSeen).To((manager, id) => Mark(manager, id, World.Notices.OnBannerSeen));
        Map(ApiHelper.GetPendingRequests)
            .To(manager =>
            {
                World.Notices.MarkRead(manager, PageNames.PendingRequests);
                return RequestsOf(manager, World);
            });
    }

    public static NotificationPage PageOf(Manager manager, World world, int offset)
    {
        var notices = world.Notices.Of(manager);
        return new()
        {
            Notifications = notices.Skip(offset).Take(RowsPerPage).Select(notice => CreateCard(notice, world)).ToList(),
            HasMoreNotifications = notices.Count > offset + RowsPerPage,
        };
    }

    /// <summary>The pending requests that the manager has received or sent.</summary>
    public static PendingRequestsData RequestsOf(Manager manager, World world)
    {
        var requests = ChallengeCards.Pending(manager, world);
        requests.DonationRequests = world
            .DonationRequests.OpenRequestsTo(manager)
            .ConvertAll(world.DonationRequests.CreateCard);
        requests.LeagueSwitchRequests = world
            .LeagueSwapRequests.ReceivedBy(manager)
            .ConvertAll(request => world.LeagueSwapRequests.CreateCard(request, manager));
        requests.SentLeagueSwitchRequests = world
            .LeagueSwapRequests.SentBy(manager)
            .ConvertAll(request => world.LeagueSwapRequests.CreateCard(request, manager));
        return requests;
    }

    public static Notification CreateCard(Notice notice, World world) =>
        new()
        {
            Id = notice.Id,
            Message =
                notice is { IsRead: false, Page: PageNames.Chats }
                && world.ChatNews.LatestFor(world.Managers[notice.ManagerId], notice.PageId) is { } word
                    ? $"{notice.Message.TrimEnd('.')}: “{word.Text}”"
                    : notice.Message,
            IsRead = notice.IsRead,
            PageName = PageOf(notice, world),
            PageButtonLabel = ButtonOf(PageOf(notice, world)),
            ImageLink = PictureOf(notice, world),
            PageArguments = notice.PageId == 0 ? new() : PageArguments.Of((KeyOf(notice.Page), notice.PageId)),
            CreatedAt = world.Clock.UnixOf(notice.At),
            CreationTimeText = Quantity.Ago(world.Clock.Unix - world.Clock.UnixOf(notice.At)),
        };

    static string KeyOf(string page) => page == PageNames.Chats ? "req_chat_box_id" : "id";

    /// <summary>
    /// The page that a notice opens. A notice about a line-up opens the match once it has begun. Empty if there is
    /// nothing left to open.
    /// </summary>
    static string PageOf(Notice notice, World world)
    {
        int id = notice.PageId;
        return notice.Page switch
        {
            PageNames.Lineup when world.Matches.Find(id) is { Status: not MatchStatus.Future } => PageNames.Match,
            PageNames.Lineup or PageNames.Match when world.Matches.Find(id) == null => "",
            PageNames.MatchSummary when world.Matches.Find(id) == null && world.FiveOvers.Find(id) == null => "",
            PageNames.Player
            or PageNames.PlayerAuction
            or PageNames.AuctionPopup when world.Cricketers.Find(id) == null => "",
            PageNames.Tournament when world.Cups.Find(id) == null => "",
            PageNames.AllianceMatchDay when world.CupTies.Find(id) == null => "",
            PageNames.FantasyDay when world.FantasyDays.Find(id) == null => "",
            PageNames.ForumPost
                when world.ForumThreads.Find(id) is not { } post
                    || !world.Forum.CanRead(world.Managers[notice.ManagerId], post) => "",
            PageNames.Alliance when id != 0 && world.AllianceTable.Find(id) == null => "",
            var page => page,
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

    static string PictureOf(Notice notice, World world) =>
        notice.Page switch
        {
            PageNames.Team or PageNames.PendingRequests when world.Clubs.Find(notice.PageId) is { } club =>
                TeamCards.FaceOf(world.Managers[club.ManagerId]),
            PageNames.Chats when world.Chats.ConversationOf(notice.PageId) is { } conversation => TeamCards.FaceOf(
                world.Managers[conversation.OtherIdOf(world.Managers[notice.ManagerId])]
            ),
            PageNames.MatchSummary
            or PageNames.Lineup
            or PageNames.Match
                when world.Matches.Find(notice.PageId) is { AllStarLeagueId: 0 } match
                    && world.Managers[notice.ManagerId].ClubId is var own
                    && match.Has(own) => world.Clubs[match.OpponentOf(own)].Logo,
            PageNames.MatchSummary or PageNames.Match => "LevelUp/matches",
            PageNames.League => "LevelUp/league",
            PageNames.FantasyDay => "Sprites/TeamNew/trophy_world_cup",
            PageNames.Alliance or PageNames.AllianceMatchDay => "LevelUp/alliance",
            PageNames.Stadium => "LevelUp/stadium",
            PageNames.Finances => "LevelUp/finances",
            PageNames.Scout => "LevelUp/scout",
            PageNames.PlayerAuction or PageNames.AuctionPopup => "LevelUp/auction",
            PageNames.Player or PageNames.PendingRequests or PageNames.Friends => "LevelUp/players",
            _ when world.MatchKinds.Of<CupKind>().FirstOrDefault(kind => kind.Page == notice.Page) is { } kind =>
                $"Sprites/TeamNew/trophy_{kind.TrophyOf(world.Cups.Find(notice.PageId) ?? new() { Kind = kind.Name }, place: 1)}",
            _ => "LevelUp/forum",
        };

    ApiResponse Mark(Manager manager, int id, Action<Notice> mark)
    {
        if (World.Notices.Of(manager).Find(notice => notice.Id == id) is { } notice)
            mark(notice);
        return new();
    }
}
