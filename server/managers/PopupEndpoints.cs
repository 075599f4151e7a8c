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
        Map(ApiHelper.SkipLevelUpFeedback).To(manager => new());
    }

    NewsPopupData Deliver(Manager manager)
    {
        // removes popups about matches or players that no longer exist
        foreach (var popup in World.Popups.DuePopupsOf(manager).Where(IsOutdated))
            World.PopupQueue.Remove(popup);
        return new() { PopupList = World.Popups.DuePopupsOf(manager).ConvertAll(popup => CreateCard(popup, manager)) };
    }

    bool IsOutdated(QueuedPopup popup) =>
        popup.Type switch
        {
            PopupKind.LeagueResult => World.Matches.Find(popup.Value) == null,
            PopupKind.AuctionWon or PopupKind.PlayerBorrowed => World.Cricketers.Find(popup.Value) == null,
            PopupKind.CupEnd => CupCards.DescribeEnd(popup, World) == null,
            _ => false,
        };

    NewsPopup CreateCard(QueuedPopup popup, Manager manager)
    {
        var result = new NewsPopup
        {
            Id = popup.Id,
            Type = popup.Type,
            Message = popup.Text,
            Reputation = popup.Reputation,
            HappenedWhileAway = popup.HappenedWhileAway,
        };
        switch (popup.Type)
        {
            case PopupKind.LevelUp:
                result.LevelUpData = DescribeLevel(manager, popup.Value);
                result.LevelUpData.ShowRateUsPopup = World.Opinions.ShouldAskAt(manager, popup.Value);
                break;
            case PopupKind.PreparationDone or PopupKind.FiveOverQuestDone:
                result.Glintcoins = popup.Value;
                break;
            case PopupKind.LoginReward:
                result.LoginReward = World.LoginRewards.CreateCardFor(manager, popup.Value);
                break;
            case PopupKind.LeagueChange:
                result.LeagueOutcome = LeagueNewsCards.CreateMove(popup);
                break;
            case PopupKind.LeagueCupWon:
                result.LeagueOutcome = LeagueNewsCards.CreateCup(popup);
                result.FacebookPost = World.NetworkFriends.CreatePost(manager, popup.Text);
                break;
            case PopupKind.SpecialTournament:
                result.SpecialCupsTitle = "Special cups";
                result.SpecialCupsDescription = popup.Text;
                break;
            case PopupKind.CupEnd:
                result.CupResult = CupCards.DescribeEnd(popup, World)!;
                break;
            case PopupKind.LeagueResult when World.Matches.Find(popup.Value) is { } match:
                result.LeagueMatchResultData = LeagueNewsCards.CreateResult(match, manager, World);
                break;
            case PopupKind.SeriesEnd:
                result.CustomPopup = new()
                {
                    PageName = PageNames.Team,
                    PageArguments = PageArguments.OfId(popup.Value),
                };
                break;
            case PopupKind.Announcement:
                result.CustomPopup = new()
                {
                    Message = popup.Text,
                    BrowserLink = popup.Link,
                    ButtonText = popup.Link == "" ? "OK" : "Read more",
                };
                break;
            case PopupKind.AuctionWon
            or PopupKind.PlayerBorrowed
                when World.Cricketers.Find(popup.Value) is { } player && player.ClubId == manager.ClubId:
                result.PlayerArrival = DescribeArrival(manager, player, isBought: popup.Type == PopupKind.AuctionWon);
                break;
        }
        return result;
    }

    PlayerArrival DescribeArrival(Manager manager, Cricketer player, bool isBought)
    {
        var card = World.CardFor(manager, player);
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
        if (World.Popups.DuePopupsOf(manager).Find(popup => popup.Id == popupId) is { } popup)
            World.Popups.MarkSeen(popup);
        return new();
    }
}
