namespace Vantrel.Game;

public sealed class MembershipController : BaseController<MembershipView, ToMembership>
{
    protected override void OnStart()
    {
        View.Show(Game.Manager);
        var house = View.House;
        Wire(View.RenewButton, new ToShop("members_house", ToShop.Membership), "CORVY_RENEW_CLICKED", sells: true);
        Wire(View.UrgentRenewButton, new ToShop("reminder", ToShop.Membership), "CORVY_REMINDER_CLICKED", sells: true);
        Wire(house.StatsCenter, new ToStatisticsCenter());
        Wire(house.Bookmarks, new ToBookmarks());
        Wire(house.TransferGuru, new ToTransferGuru());
        Wire(house.AdvancedTrainingLab, new ToTrainingLab());
        Wire(house.PublicRelationsOffice, new ToPressOffice());
        Wire(house.TeamRecords, new ToClubHistory());
        Wire(house.PerformanceArchive, new ToPerformanceArchive());
        Wire(house.MarketResearch, new ToMarketResearch());
        Wire(house.AllFeatures, new ToMemberFeatures(0, "members_house"));
        // the membership may end, or be renewed in the shop or on another machine
        AutoRefresh(UpdatePage);
    }

    /// <summary>
    /// Updates the page. If the membership has ended, opens the page about the benefits of membership instead.
    /// </summary>
    void UpdatePage()
    {
        if (Args.Resolve(Game) == Args)
            View.Show(Game.Manager);
        else
            Game.Go(Args);
    }
}
