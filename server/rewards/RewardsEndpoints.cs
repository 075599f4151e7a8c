namespace Vantrel.Server;

/// <summary>The operations for daily rewards, victory kits, power-ups and other gifts.</summary>
sealed class RewardsEndpoints : Endpoints
{
    public RewardsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLoginRewardsOfWeek)
            .To(manager => new() { Message = LoginRewards.WeekOf(manager).EncodeToJson() });
        Map(ApiHelper.GetLoginReward).To(ShowToday);
        Map(ApiHelper.CollectLoginBonus).To(World.LoginRewards.GiveBonus);
        Map(ApiHelper.GetVictoryKit).To(KitOf);
        Map(ApiHelper.OpenVictoryKit).To(OpenKit);
        Map(ApiHelper.GetPowerUpOverview).To(World.PowerUps.Overview);
        Map(ApiHelper.OpenPowerUps).To(OpenPowerUps);
        Map(ApiHelper.GetFirstSteps).To(manager => new() { ChecklistData = World.Checklist.Of(manager) });
        Map(ApiHelper.GetFreeGlintcoinsData).To(World.Sponsors.Offer);
        Map(ApiHelper.CollectClipReward).To(manager => new() { Message = World.Sponsors.Pay(manager) });
    }

    DailyLoginRewardData ShowToday(Manager manager)
    {
        // the manager may have played past midnight
        World.LoginRewards.GiveToday(manager);
        World.Popups.Discard(manager, PopupKind.LoginReward);
        return World.LoginRewards.Today(manager);
    }

    PowerUpRewardsData OpenPowerUps(Manager manager, int number)
    {
        var found = World.PowerUps.Open(manager, number);
        int bowlerId = found.GlintcoinsReward > 0 ? World.TimeMachine.AffordableBowler(manager)?.Id ?? 0 : 0;
        return new()
        {
            Rewards = found,
            ShowTimeMachine = bowlerId != 0,
            PlayerIdForTimeMachineTutorial = bowlerId,
        };
    }

    VictoryKitData KitOf(Manager manager) =>
        World.VictoryKits.FindNext(manager) is { } match ? new() { CanCollectKit = true, MatchId = match.Id } : new();

    KitRewards OpenKit(Manager manager, int matchId) =>
        World.Matches.Find(matchId) is { } match && World.VictoryKits.IsAvailable(manager, match)
            ? World.VictoryKits.Open(manager, match)
            : throw new Refusal("This kit has already been opened, or its time is up.");
}
