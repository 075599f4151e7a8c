/*
 * Shows the benefits of membership, opened at the group or feature named in the route, and sends
 * the manager on to the shop's membership section.
 */
namespace Vantrel.Game;

public sealed class MemberFeaturesController : BaseController<MemberFeaturesView, ToMemberFeatures>
{
    protected override void OnStart()
    {
        Game.Events.LogSalesEvent("CORVALANT_PAGE_VISITED");
        if (Args.Message != "")
            Game.Assistant.Say(Args.Message);
        View.Show(Game.Manager, Args.GroupId, Args.Referral);
        // Runs separately so that the page needn't wait; without an answer, the row of member
        // counts stays hidden.
        Run(async () =>
        {
            if (await Request(ApiHelper.GetMembersAround(), quiet: true) is { } figures)
                View.Show(figures);
        });
        Wire(
            View.JoinButton,
            () => Game.Go(new ToShop(Args.Referral, ToShop.Membership)),
            "CORVY_PAGE_BOTTOM_BUY_CORVY_CLICKED",
            sells: true
        );
        // the manager may become a member in the shop, or on another machine
        AutoRefresh(() => View.ShowTerm(Game.Manager));
    }
}
