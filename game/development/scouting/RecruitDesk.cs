namespace Vantrel.Game;

/// <summary>A young player has come out to the manager, who signs him, sells him or sends him home.</summary>
sealed class RecruitDesk(BaseController page, YouthScoutPlayer recruit, Action<string> log)
{
    readonly RecruitView view = new(recruit, recruit.ScoutLevel) { Play = page.Game.Audio.PlayOneShot, CanSell = recruit.CanBeSold };

    GameManager Game => page.Game;

    /// <summary>False: he still stands there.</summary>
    public bool IsDecided { get; private set; }

    /// <summary>What has come of it, as the manager is told; empty: nothing to be glad of.</summary>
    public string Done { get; private set; } = "";

    /// <summary>Where the manager finds him now; null: he stays with the scout.</summary>
    public Way? Next { get; private set; }

    /// <summary>Ends when the manager has decided, or gone on.</summary>
    public async Task Meet()
    {
        Offer(recruit);
        view.SignButton.Pressed = () => page.Run(Sign);
        view.SellButton.Pressed = () => page.Run(Sell);
        view.RejectButton.Pressed = () => page.Run(Reject);
        view.GreatButton.Pressed = view.Leave;
        await page.Show(view).Left();
    }

    /// <summary>What he wants now, and whether the club can have him.</summary>
    public void Offer(YouthScoutPlayer now)
    {
        string whyNot = now.WhyNoRoom != "" ? now.WhyNoRoom : now.SigningBonus > Game.Manager.CurrentBalance ? Refusals.TooLittleMoney : "";
        view.SignButton.Cost = (Currency.Money, Format.Money(now.SigningBonus));
        view.SignButton.Offer(whyNot == "", whyNot);
    }

    async Task Sign()
    {
        if (!recruit.CanBeSold && !await AgreesToPrice()) return;
        log("YS_SIGN_CLICKED");
        if (await Decide(ApiHelper.SignYouthPlayerUrl(recruit.Id)) is not { } answer) return;
        Next = recruit.CanBeSold ? null : new ToPlayer(answer.PlayerId);
        Done = "The player has been added to your squad.";
        await view.Welcome(Game.Shirt);
    }

    async Task<bool> AgreesToPrice()
    {
        if (await page.Request(ApiHelper.YouthScoutPageUrl()) is not { } scout) return false;
        // he may have stood there for so long that he wants more now
        var now = scout.YouthScoutData.WaitingRecruitedPlayers.Find(one => one.Id == recruit.Id) ?? recruit;
        string more = now.Glintcoins > 0 ? $" and {now.Glintcoins} Glintcoins" : "";
        string price = $"You are about to sign this player with a signing bonus of {Format.Number(now.SigningBonus)}{more}";
        return await Game.Dialogs.Confirms("Sign Player", price, "Continue", "Cancel");
    }

    async Task Sell()
    {
        log("YS_RELEASE_CLICKED");
        if (await Decide(ApiHelper.SellThePlayerBackToTheSystem(recruit.Id)) == null) return;
        Done = "Your player has been sold and finance has been added to your account.";
        await view.SendHome();
    }

    async Task Reject()
    {
        if (await Game.Dialogs.Confirms("Reject Player", "You are about to reject this player", "Continue", "Cancel", loses: true)
            && await Decide(ApiHelper.RejectYouthPlayerUrl(recruit.Id)) != null) await view.SendHome();
    }

    async Task<ScoutSignInPlayerModel?> Decide(Address<ScoutSignInPlayerModel> address)
    {
        var answer = await page.Request(address, loading: "Loading..");
        IsDecided = answer != null;
        if (IsDecided) return answer;
        // an answer may have been lost: then he has been decided about, and nobody stands here any more
        IsDecided = await page.Request(ApiHelper.YouthScoutPageUrl(), quiet: true) is { } now
            && !now.YouthScoutData.WaitingRecruitedPlayers.Exists(one => one.Id == recruit.Id);
        if (IsDecided) view.Leave();
        return null;
    }
}
