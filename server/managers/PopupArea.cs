/*
 * Answers the game's requests about popups: it hands a manager those waiting for him, each with
 * the data its type needs, and marks one as seen on request. The constructor ties each operation
 * to its method. Deliver first drops popups whose subject is gone, and then has Write turn the
 * others into the form that the game reads. Delivering a popup doesn't mark it as seen: that takes
 * a separate request, which MarkSeen answers.
 */
namespace Vantrel.Server;

/// <summary>The operations that deliver a manager's popups with their contents.</summary>
sealed class PopupArea : Area
{
    public PopupArea(World world) : base(world)
    {
        On(ApiHelper.GetUniversalPopupDetails).Answer(Deliver);
        On(ApiHelper.MarkUniversalPopupIdSeen).Answer(MarkSeen);
        On(ApiHelper.GetLevelUpPopupData).Answer(manager => LevelUp(manager, Reputations.LevelOf(manager)));
        On(ApiHelper.SkipLevelUpFeedback).Answer(manager => new());
    }

    UniversalPopupData Deliver(Manager manager)
    {
        // a match or a player may be gone by now
        foreach (var popup in World.Popups.Of(manager).Where(IsOutdated)) World.PopupQueue.Remove(popup);
        return new() { PopupList = World.Popups.Of(manager).ConvertAll(popup => Write(popup, manager)) };
    }

    /// <summary>
    /// What popup.Value holds depends on the type: here it is the ID of a match for a league
    /// result, and of a player for an auction or a loan. Types that fall to the last arm are kept,
    /// even the end of a series, which carries an ID as well.
    /// </summary>
    bool IsOutdated(QueuedPopup popup) => popup.Type switch
    {
        NewsKind.LeagueResult => World.Matches.Find(popup.Value) == null,
        NewsKind.AuctionWon or NewsKind.Borrowed => World.Cricketers.Find(popup.Value) == null,
        NewsKind.CupEnd => CupCards.End(popup, World) == null,
        _ => false,
    };

    UniversalPopup Write(QueuedPopup popup, Manager manager)
    {
        var written = new UniversalPopup { Id = popup.Id, Type = popup.Type, Message = popup.Text, Mrp = popup.Reputation, WhileAway = popup.WhileAway };
        // A type without a case, or one whose condition fails, still reaches the game, but only
        // with the fields set above.
        switch (popup.Type)
        {
            case NewsKind.LevelUp:
                written.LevelUpData = LevelUp(manager, popup.Value);
                written.LevelUpData.ShowRateUsPopup = World.Opinions.AsksAt(manager, popup.Value);
                break;
            case NewsKind.Prepared or NewsKind.EventDone: written.CreditsToBeGivenAfterCompletion = popup.Value; break;
            case NewsKind.LoginReward: written.CurrentDayWeekBasedLoginReward = World.LoginRewards.For(manager, popup.Value); break;
            case NewsKind.LeagueMove: written.LeaguePromotionData = LeagueNewsCards.Move(popup); break;
            case NewsKind.LeagueCup:
                (written.LeaguePromotionData, written.FbShareData) = (LeagueNewsCards.Cup(popup), World.NetworkFriends.PostOf(manager, popup.Text));
                break;
            case NewsKind.SpecialTournament: (written.PccTournamentTitle, written.PccTournamentDescription) = ("Special cups", popup.Text); break;
            // This can't be null after Deliver, which has just removed the popups for which End
            // finds nothing.
            case NewsKind.CupEnd: written.TournamentData = CupCards.End(popup, World)!; break;
            case NewsKind.LeagueResult when World.Matches.Find(popup.Value) is { } match:
                written.LeagueMatchResultData = LeagueNewsCards.Result(match, manager, World);
                break;
            case NewsKind.SeriesEnd:
                written.GenericUniversalPopupData = new() { PrefabPath = PageNames.Team, BundleData = BundleData.OfId(popup.Value) };
                break;
            case NewsKind.Announcement:
                written.GenericUniversalPopupData =
                    new() { ShowSpecialMessage = popup.Text, BrowserLink = popup.Link, ButtonText = popup.Link == "" ? "OK" : "Read more" };
                break;
            // The player may exist but have left the club since, which IsOutdated doesn't check.
            // His popup is then sent without the card.
            case NewsKind.AuctionWon or NewsKind.Borrowed when World.Cricketers.Find(popup.Value) is { } player && player.ClubId == manager.ClubId:
                var card = World.CardFor(manager, player);
                // The price comes from the last listed sale to this club, as it may have bought
                // the player more than once. It is 0 for a loan, or if there is no such sale.
                written.AuctionWonData = new()
                {
                    PlayerName = card.Name, JerseyType = card.JerseyType, JerseyNumber = card.JerseyNumber, TotalSkillIndex = card.SkillIndex, Player = card,
                    Price = popup.Type == NewsKind.Borrowed ? 0
                        : World.SalesOfPlayer[player.Id].FindLast(sale => sale.ToClubId == manager.ClubId)?.Amount ?? 0,
                    LentBy = player.Loan is { } loan ? World.ManagerOf(loan.ClubId).Name : "",
                    Role = World.Inclusion.Tell(ClubOf(manager), player),
                    OpenShopInDashboard = popup.Type == NewsKind.AuctionWon && World.DailyKits.IsOffered(manager),
                };
                break;
        }
        return written;
    }

    /// <summary>
    /// The level is passed in because a popup tells of the one reached then: a manager now at level
    /// 8 may still have the popup for level 7 waiting.
    /// </summary>
    LevelUpPopupData LevelUp(Manager manager, int level) => new()
    {
        ManagerLevel = level, MrpPoints = Reputations.PointsOf(level), ItemsUnlocked = LevelFeatures.Of(level),
        FbShareData = World.NetworkFriends.PostOf(manager, $"I have reached level {level}!"),
    };

    ResponseDataModel MarkSeen(Manager manager, int popupId)
    {
        // Looks only among the manager's own popups, so another manager's ID, or an unknown one,
        // changes nothing and gets the same empty answer.
        if (World.Popups.Of(manager).Find(popup => popup.Id == popupId) is { } popup) World.Popups.See(popup);
        return new();
    }
}
