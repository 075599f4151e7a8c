namespace Vantrel.Game;

public sealed class MembershipController : BaseController<MembershipView, ToMembership>
{
    protected override void Start()
    {
        View.Show(Game.Manager);
        var house = View.House;
        Wire(View.Renew, () => Renew("CORVY_RENEW_CLICKED", "members_house"));
        Wire(View.RenewSoon, () => Renew("CORVY_REMINDER_CLICKED", "reminder"));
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

    void Renew(string log, string referral)
    {
        Game.Events.LogPurchase(log);
        Game.Go(new ToShop(referral, ToShop.Membership));
    }
}
