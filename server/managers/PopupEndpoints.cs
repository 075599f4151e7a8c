namespace Vantrel.Server;

/// <summary>The operations that deliver a manager's popups with their contents.</summary>
sealed class PopupEndpoints : Endpoints
{
    public PopupEndpoints(World world) : base(world)
    {
        Map(ApiHelper.GetPopups).To(Deliver);
        Map(ApiHelper.MarkPopupSeen).To(MarkSeen);
        Map(ApiHelper.GetLevelUpPopupData).To(manager => LevelUp(manager, Reputations.LevelOf(manager)));
        Map(ApiHelper.SkipLevelUpFeedback).To(manager => new());
    }

    UniversalPopupData Deliver(Manager manager)
    {
        // a match or a player may be gone by now
        foreach (var popup in World.Popups.Of(manager).Where(IsOutdated)) World.PopupQueue.Remove(popup);
        return new() { PopupList = World.Popups.Of(manager).ConvertAll(popup => CreateCard(popup, manager)) };
    }

    bool IsOutdated(QueuedPopup popup) => popup.Type switch
    {
        PopupKind.LeagueResult => World.Matches.Find(popup.Value) == null,
        PopupKind.AuctionWon or PopupKind.PlayerBorrowed => World.Cricketers.Find(popup.Value) == null,
        PopupKind.CupEnd => CupCards.DescribeEnd(popup, World) == null,
        _ => false,
    };

    UniversalPopup CreateCard(QueuedPopup popup, Manager manager)
    {
        var result = new UniversalPopup { Id = popup.Id, Type = popup.Type, Message = popup.Text, Mrp = popup.Reputation, WhileAway = popup.WhileAway };
        switch (popup.Type)
        {
            case PopupKind.LevelUp:
                result.LevelUpData = LevelUp(manager, popup.Value);
                result.LevelUpData.ShowRateUsPopup = World.Opinions.ShouldAskAt(manager, popup.Value);
                break;
            case PopupKind.PreparationDone or PopupKind.FiveOverQuestDone: result.CreditsToBeGivenAfterCompletion = popup.Value; break;
            case PopupKind.LoginReward: result.CurrentDayWeekBasedLoginReward = World.LoginRewards.CreateCardFor(manager, popup.Value); break;
            case PopupKind.LeagueChange: result.LeaguePromotionData = LeagueNewsCards.CreateMove(popup); break;
            case PopupKind.LeagueCupWon:
                (result.LeaguePromotionData, result.FbShareData) = (LeagueNewsCards.CreateCup(popup), World.NetworkFriends.PostOf(manager, popup.Text));
                break;
            case PopupKind.SpecialTournament: (result.PccTournamentTitle, result.PccTournamentDescription) = ("Special cups", popup.Text); break;
            case PopupKind.CupEnd: result.TournamentData = CupCards.DescribeEnd(popup, World)!; break;
            case PopupKind.LeagueResult when World.Matches.Find(popup.Value) is { } match:
                result.LeagueMatchResultData = LeagueNewsCards.CreateResult(match, manager, World);
                break;
            case PopupKind.SeriesEnd:
                result.GenericUniversalPopupData = new() { PrefabPath = PageNames.Team, BundleData = BundleData.OfId(popup.Value) };
                break;
            case PopupKind.Announcement:
                result.GenericUniversalPopupData =
                    new() { ShowSpecialMessage = popup.Text, BrowserLink = popup.Link, ButtonText = popup.Link == "" ? "OK" : "Read more" };
                break;
            case PopupKind.AuctionWon or PopupKind.PlayerBorrowed when World.Cricketers.Find(popup.Value) is { } player && player.ClubId == manager.ClubId:
                var card = World.CardFor(manager, player);
                result.AuctionWonData = new()
                {
                    PlayerName = card.Name, JerseyType = card.JerseyType, JerseyNumber = card.JerseyNumber, TotalSkillIndex = card.SkillIndex, Player = card,
                    Price = popup.Type == PopupKind.PlayerBorrowed ? 0
                        : World.SalesOfPlayer[player.Id].FindLast(sale => sale.ToClubId == manager.ClubId)?.Amount ?? 0,
                    LentBy = player.Loan is { } loan ? World.ManagerOf(loan.ClubId).Name : "",
                    Role = World.MissingPlayers.DescribeInclusion(ClubOf(manager), player),
                    OpenShopInDashboard = popup.Type == PopupKind.AuctionWon && World.DailyKits.IsOffered(manager),
                };
                break;
        }
        return result;
    }

    LevelUpPopupData LevelUp(Manager manager, int level) => new()
    {
        ManagerLevel = level, MrpPoints = Reputations.PointsOf(level), ItemsUnlocked = LevelFeatures.Of(level),
        FbShareData = World.NetworkFriends.PostOf(manager, $"I've reached level {level}!"),
    };

    ResponseDataModel MarkSeen(Manager manager, int popupId)
    {
        if (World.Popups.Of(manager).Find(popup => popup.Id == popupId) is { } popup) World.Popups.MarkSeen(popup);
        return new();
    }
}
