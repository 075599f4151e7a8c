namespace Vantrel.Game;

/// <summary>Where home leads, however it looks.</summary>
public abstract partial class HomeController
{
    /// <summary>Who is no newcomer has lost his place while he was away.</summary>
    protected void JoinLeague() => Game.Go(Game.Manager is { LeagueQualificationPending: false } ? new ToReclaimLeague() : new ToLeagueJoin());

    protected void OpenFriends() => Game.Go(new ToFriends());

    const string FreeIsNews = "can_free_glintcoins_button_throbe";

    /// <summary>The manager has never been there.</summary>
    protected bool IsFreeNews => Game.Preferences.GetInt(FreeIsNews, 1) == 1;

    protected void OpenFreeGlintcoins(Touchable tile)
    {
        Game.Events.LogPurchase("DASHBOARD_FREE_GLINTCOINS_CLICKED");
        Visit(tile, FreeIsNews, () => Game.Go(new ToFreeGlintcoins()));
    }

    /// <summary>What the manager has been reminded of once isn't marked again until the next start.</summary>
    protected void Visit(Touchable part, string isNews, Action there)
    {
        Game.Preferences.SetInt(isNews, 0);
        part.HasNews = false;
        there();
    }

    /// <summary>He needn't be told again that somebody for sale would help him.</summary>
    bool wasAtAuctions;

    protected bool IsAuctionNews => !wasAtAuctions && Data!.DashboardCounters.Exists(task => task.Type == TaskKind.PlayerForSale);

    protected void OpenAuctions(Touchable tile)
    {
        if (!Game.Admits(new ToAuctions())) return;
        (wasAtAuctions, tile.HasNews) = (true, false);
        Game.Events.LogNewUser("DASHBOARD_AUCTION_CLICKED");
        Game.Events.Log("auction dashboard_auction_clicked");
        Game.Go(new ToAuctions());
    }

    protected void OpenQuests() => Game.Open(new ToDailyQuest(IsFromFtue: !Game.Manager.IsExperienced));

    protected void Collect(DashboardUrgentTask task, Node coin, Action paid) => TaskReward.Collect(this, task, coin, () =>
    {
        // what he was about to be shown isn't there any more
        leading?.Stop();
        paid();
    });

    void WireCups()
    {
        var cups = View.Cups;
        Wire(cups.AllianceCup, new ToAllianceWorldCup());
        Wire(cups.WorldCup, new ToFantasyLeague(DefaultTab: ""), "DASHBOARD_WORLD_CUP_CLICKED", onlyNew: true);
        Wire(cups.YouthCup, new ToU20Cup(), "DASHBOARD_U20_CUP_CLICKED", onlyNew: true);
        Wire(cups.IndependenceCup, new ToIndependenceCup(), "DASHBOARD_INDEPENDENCE_CUP_CLICKED");
        cups.ChallengerCup.Pressed = () => OpenChallengerCup(Data!.ChallengerCupLiveOps);
    }

    void OpenChallengerCup(QuestLiveOpsData cup)
    {
        Game.Events.Log("CHAMPIONS_CUP_CLICKED");
        if (cup.Redirection == "browser") Game.Server.OpenLink(cup.Path);
        else if (cup.CanViewTournament) Game.Go(new ToChallengerCup());
        else Offer(cup);
    }

    void Offer(QuestLiveOpsData cup) => Run(async () =>
    {
        Game.Preferences.CupShown = cup.IconIdentifier;
        await Game.Open(new ToChallengerCupPopup(cup)).Left();
        // whoever has taken the place finds his way to the cup here
        Look();
    });
}
