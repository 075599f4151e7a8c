namespace Vantrel.Game;

public sealed class MembershipController : BaseController<MembershipView, ToMembership>
{
    protected override void Start()
    {
        if (Game.CurrentUserData is { } manager) View.Show(manager);
        var house = View.House;
        Wire(View.Renew, new ToShop(ToShop.Membership));
        Wire(View.RenewSoon, new ToShop(ToShop.Membership));
        Wire(house.StatsCenter, new ToStatisticsCenter());
        Wire(house.Bookmarks, new ToBookmarks());
        Wire(house.TransferGuru, new ToTransferGuru());
        Wire(house.AdvancedTrainingLab, new ToTrainingLab());
        Wire(house.PublicRelationsOffice, new ToPressOffice());
        Wire(house.TeamRecords, new ToTeamRecords());
        Wire(house.PerformanceArchive, new ToPerformanceArchive());
        Wire(house.MarketResearch, new ToMarketResearch());
        Wire(house.AllFeatures, new ToMemberFeatures(0, "members_house"));
    }
}
