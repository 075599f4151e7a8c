namespace Vantrel.Game;

public sealed class MembershipController : BaseController<MembershipView, ToMembership>
{
    protected override void Start()
    {
        View.Show(Game.Manager);
        var house = View.House;
        Wire(View.Renew, new ToShop("members_house", ToShop.Membership), "CORVY_RENEW_CLICKED", sells: true);
        Wire(View.RenewSoon, new ToShop("reminder", ToShop.Membership), "CORVY_REMINDER_CLICKED", sells: true);
        Wire(house.StatsCenter, new ToStatisticsCenter());
        Wire(house.Bookmarks, new ToBookmarks());
        Wire(house.TransferGuru, new ToTransferGuru());
        Wire(house.AdvancedTrainingLab, new ToTrainingLab());
        Wire(house.PublicRelationsOffice, new ToPressOffice());
        Wire(house.TeamRecords, new ToTeamRecords());
        Wire(house.PerformanceArchive, new ToPerformanceArchive());
        Wire(house.MarketResearch, new ToMarketResearch());
        Wire(house.AllFeatures, new ToMemberFeatures(0, "members_house"));
        // he may renew it in the shop, also on another machine, and it may end
        FollowOwn(Look);
    }

    /// <summary>When his membership has ended, the same way leads to what members have.</summary>
    void Look()
    {
        if (Given.For(Game) == Given) View.Show(Game.Manager);
        else Game.Go(Given);
    }
}
