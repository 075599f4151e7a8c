/*
 * Serves the popups that are due for a manager, and the level data that the game can also request
 * by itself. A delivery runs in a fixed order: RemoveOutdated cleans the queue, CreateCard copies
 * what all popups share, and AddDetails fills in what belongs to the type. The later steps rely on
 * the first, since they look up the same matches, players and cups again. A popup is only marked
 * as seen when the game reports its ID to MarkSeen.
 */
namespace Vantrel.Server;

/// <summary>The operations that deliver a manager's popups with their contents.</summary>
sealed class PopupEndpoints : Endpoints
{
    public PopupEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPopups).To(Deliver);
        Map(ApiHelper.MarkPopupSeen).To(MarkSeen);
        Map(ApiHelper.GetLevelUpPopupData).To(manager => DescribeLevel(manager, Reputations.LevelOf(manager)));
        // Accepts the request so that the game gets an answer, but stores nothing.
        Map(ApiHelper.SkipLevelUpFeedback).To(manager => new());
    }

    NewsPopupData Deliver(Manager manager)
    {
        // Must come before the cards are created: AddDetails takes for granted that the result of
        // a cup can still be described.
        RemoveOutdated(manager);
        return new() { PopupList = World.Popups.DuePopupsOf(manager).ConvertAll(popup => CreateCard(popup, manager)) };
    }

    /// <summary>Removes popups about matches, players or power-ups that no longer exist.</summary>
    void RemoveOutdated(Manager manager)
    {
        foreach (var popup in World.Popups.DuePopupsOf(manager).Where(IsOutdated))
            World.PopupQueue.Remove(popup);
    }

    /// <summary>
    /// Decides by looking up the subject again. A popup about power-ups is outdated once its
    /// manager holds none that are still valid, whether he has opened them or let them expire. If
    /// he holds any other, it stays.
    /// </summary>
    bool IsOutdated(QueuedPopup popup) =>
        popup.Type switch
        {
            PopupKind.LeagueResult => World.Matches.Find(popup.Value) == null,
            PopupKind.AuctionWon or PopupKind.PlayerBorrowed => World.Cricketers.Find(popup.Value) == null,
            PopupKind.CupEnd => CupCards.DescribeEnd(popup, World) == null,
            PopupKind.PowerUp => World.PowerUps.HeldBy(World.Managers[popup.ManagerId]) == 0,
            _ => false,
        };

    NewsPopup CreateCard(QueuedPopup popup, Manager manager)
    {
        var card = new NewsPopup
        {
            Id = popup.Id,
            Type = popup.Type,
            Message = popup.Text,
            Reputation = popup.Reputation,
            HappenedWhileAway = popup.HappenedWhileAway,
        };
        AddDetails(card, popup, manager);
        return card;
    }

    /// <summary>Adds the data that only popups of this type have.</summary>
    void AddDetails(NewsPopup card, QueuedPopup popup, Manager manager)
    {
        // Types without a case, such as PowerUp, get no details: the card goes out with the shared
        // fields alone. The same happens when the condition of a case isn't met.
        switch (popup.Type)
        {
            case PopupKind.LevelUp:
                card.LevelUpData = DescribeLevel(manager, popup.Value);
                // Depends on the level in the popup, which must be a multiple of 5, and on whether
                // the manager may be asked now. Level 10 can thus bring the question, but level 11
                // can't.
                card.LevelUpData.ShowRateUsPopup = World.Opinions.ShouldAskAt(manager, popup.Value);
                break;
            case PopupKind.PreparationDone or PopupKind.FiveOverQuestDone:
                card.Glintcoins = popup.Value;
                break;
            case PopupKind.LoginReward:
                card.LoginReward = World.LoginRewards.CreateCardFor(manager, popup.Value);
                break;
            case PopupKind.LeagueChange:
                card.LeagueOutcome = LeagueNewsCards.CreateMove(popup);
                break;
            case PopupKind.LeagueCupWon:
                card.LeagueOutcome = LeagueNewsCards.CreateCup(popup);
                card.FacebookPost = World.NetworkFriends.CreatePost(manager, popup.Text);
                break;
            case PopupKind.SpecialTournament:
                card.SpecialCupsTitle = "Special cups";
                card.SpecialCupsDescription = popup.Text;
                break;
            case PopupKind.CupEnd:
                // DescribeEnd returned something for this popup in IsOutdated, or it would have
                // been removed before.
                card.CupResult = CupCards.DescribeEnd(popup, World)!;
                break;
            case PopupKind.LeagueResult when World.Matches.Find(popup.Value) is { } match:
                card.LeagueMatchResultData = LeagueNewsCards.CreateResult(match, manager, World);
                break;
            case PopupKind.SeriesEnd:
                card.CustomPopup = new() { PageName = PageNames.Team, PageArguments = PageArguments.OfId(popup.Value) };
                break;
            case PopupKind.Announcement:
                card.CustomPopup = new()
                {
                    Message = popup.Text,
                    BrowserLink = popup.Link,
                    ButtonText = popup.Link == "" ? "OK" : "Read more",
                };
                break;
            // Being bought or borrowed is no proof that the player is still here. If he now
            // belongs to another club, the manager gets the news without the player's card.
            case PopupKind.AuctionWon
            or PopupKind.PlayerBorrowed
                when World.Cricketers.Find(popup.Value) is { } player && player.ClubId == manager.ClubId:
                card.PlayerArrival = DescribeArrival(manager, player, isBought: popup.Type == PopupKind.AuctionWon);
                break;
        }
    }

    PlayerArrival DescribeArrival(Manager manager, Cricketer player, bool isBought)
    {
        var card = World.CardFor(manager, player);
        // Searches from the end, so that a player who was sold and bought back shows his latest
        // price. A borrowed player has no purchase, which makes the price below 0.
        var purchase = isBought
            ? World.SalesOfPlayer[player.Id].FindLast(sale => sale.ToClubId == manager.ClubId)
            : null;
        return new()
        {
            PlayerName = card.Name,
            ShirtType = card.ShirtType,
            ShirtNumber = card.AssignedShirtNumber,
            TotalSkillIndex = card.SkillIndex,
            Player = card,
            Price = purchase?.Amount ?? 0,
            LentBy = player.Loan is { } loan ? World.ManagerOf(loan.ClubId).Name : "",
            Role = World.MissingPlayers.DescribeInclusion(ClubOf(manager), player),
            OpenShopInDashboard = isBought && World.DailyKits.IsOffered(manager),
        };
    }

    /// <summary>
    /// Used both for the manager's current level, on request, and for the level stored in a popup,
    /// which may be lower by the time he sees it.
    /// </summary>
    LevelUpPopupData DescribeLevel(Manager manager, int level) =>
        new()
        {
            ManagerLevel = level,
            ReputationPoints = Reputations.PointsOf(level),
            UnlockedFeatures = LevelFeatures.ListUnlocked(level),
            FacebookPost = World.NetworkFriends.CreatePost(manager, $"I've reached level {level}!"),
        };

    ApiResponse MarkSeen(Manager manager, int popupId)
    {
        // Searching the manager's own due popups keeps him from marking somebody else's. If the ID
        // isn't among them, nothing happens and the answer is the same.
        if (World.Popups.DuePopupsOf(manager).Find(popup => popup.Id == popupId) is { } popup)
            World.Popups.MarkSeen(popup);
        return new();
    }
}
