namespace Vantrel.Game;

public sealed class MemberFeaturesController : BaseController<BecomeMemberView, ToMemberFeatures>
{
    protected override void Start()
    {
        View.Show(Game.CurrentUserData ?? new(), Given.ScrollArea, Given.Referral);
        Run(async () =>
        {
            if (await Request<CorvalantFeaturePage>(ApiHelper.MembersAround(), quiet: true) is { } figures) View.Show(figures);
        });
        Wire(View.Become, new ToShop(ToShop.Membership));
    }
}
