/*
 * Routes the requests for login rewards, victory kits, power-ups, first steps and sponsors' clips
 * to the components of World that hold the rules. Handlers of their own exist where an answer
 * takes several steps or a check. For victory kits, ShowVictoryKit sends a match ID that the
 * client returns to OpenVictoryKit.
 */
namespace Vantrel.Server;

/// <summary>The operations for daily rewards, victory kits, power-ups and other gifts.</summary>
sealed class RewardsEndpoints : Endpoints
{
    public RewardsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLoginRewardsOfWeek)
            .To(manager => new() { Message = LoginRewards.WeekOf(manager).EncodeToJson() });
        Map(ApiHelper.GetLoginReward).To(OpenLoginReward);
        Map(ApiHelper.CollectLoginBonus).To(World.LoginRewards.GiveBonus);
        Map(ApiHelper.GetVictoryKit).To(ShowVictoryKit);
        Map(ApiHelper.OpenVictoryKit).To(OpenVictoryKit);
        Map(ApiHelper.GetPowerUpOverview).To(World.PowerUps.CreateOverview);
        Map(ApiHelper.OpenPowerUps).To(OpenPowerUps);
        Map(ApiHelper.GetFirstSteps).To(manager => new() { ChecklistData = World.Checklist.ItemsOf(manager) });
        Map(ApiHelper.GetFreeGlintcoinsData).To(World.Sponsors.Offer);
        // Pay checks the level and the daily limit again before it pays, so an offer shown earlier
        // doesn't guarantee a reward.
        Map(ApiHelper.CollectClipReward).To(manager => new() { Message = World.Sponsors.Pay(manager) });
    }

    DailyLoginRewardData OpenLoginReward(Manager manager)
    {
        // the manager may have played past midnight
        World.LoginRewards.GiveToday(manager);
        // The reward is on display now, so its popup is no longer needed. If giving it throws, the
        // popup stays.
        World.Popups.Discard(manager, PopupKind.LoginReward);
        return World.LoginRewards.CreateCardOfToday(manager);
    }

    PowerUpRewardsData OpenPowerUps(Manager manager, int number)
    {
        // The power-ups are opened first, because the search below is only made if they contained
        // Glintcoins.
        var rewards = World.PowerUps.Open(manager, number);
        // a manager who has found Glintcoins can spend them in the time machine
        var bowler = rewards.GlintcoinsReward > 0 ? World.TimeMachine.FindAffordableBowler(manager) : null;
        return new()
        {
            Rewards = rewards,
            ShowTimeMachine = bowler != null,
            PlayerIdForTimeMachineTutorial = bowler?.Id ?? 0,
        };
    }

    VictoryKitData ShowVictoryKit(Manager manager)
    {
        var match = World.VictoryKits.FindNext(manager);
        return match == null ? new() : new() { CanCollectKit = true, MatchId = match.Id };
    }

    KitRewards OpenVictoryKit(Manager manager, int matchId)
    {
        // Time may have passed since the kit was shown, so its availability is checked again. An
        // unknown match gets the same refusal, before IsAvailable is called.
        if (World.Matches.Find(matchId) is not { } match || !World.VictoryKits.IsAvailable(manager, match))
            throw new Refusal("This kit has already been opened, or its time is up.");
        return World.VictoryKits.Open(manager, match);
    }
}
