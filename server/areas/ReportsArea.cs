namespace Vantrel.Server;

/// <summary>What the game reports of itself for others to count. This server has no use for it, and says thank you.</summary>
sealed class ReportsArea : Area
{
    public ReportsArea(World world) : base(world)
    {
        Address[] reports =
        [
            ApiHelper.logEventOnServer(""),
            ApiHelper.logPurchaseEventOnServer("", "", ""),
            ApiHelper.captureSignupReferrer(),
            ApiHelper.firstVisitSignup(),
            ApiHelper.newSignup(),
            ApiHelper.sendUserGeographicLocation(),
            ApiHelper.updateOnboardingStep(""),
            ApiHelper.updateUserFtueProgress(0),
            ApiHelper.markUnityMiniTutorialSeen(""),
            ApiHelper.registerUserPushDevice("", ""),
            ApiHelper.scheduleLocalPn("", 0, ""),
            ApiHelper.rescheduleLocalPn("", "", 0),
            ApiHelper.markLocalPnClicked("", ""),
            ApiHelper.markLocalPnsCancelled(),
        ];
        foreach (var report in reports) On(() => report, () => new());
    }
}
