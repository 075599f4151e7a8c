namespace Vantrel.Game;

public sealed class MemberFeaturesController : BaseController<BecomeMemberView, ToMemberFeatures>
{
    protected override void Start()
    {
        View.Show(Game.CurrentUserData ?? new(), Given.ScrollArea, Given.Referral);
        Wire(View.Become, new ToShop(ToShop.Membership));
    }
}
