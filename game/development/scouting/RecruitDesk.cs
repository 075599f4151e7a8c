namespace Vantrel.Game;

/// <summary>Presents a young player whom the scout has found, for the manager to sign, sell or reject.</summary>
sealed class RecruitDesk(BaseController page, YouthScoutPlayer recruit, Action<string> log)
{
    readonly RecruitView view = new(recruit, recruit.ScoutLevel) { Play = page.Game.Audio.PlayOneShot, CanSell = recruit.CanBeSold };

    GameManager Game => page.Game;

    /// <summary>Whether the manager has decided about the recruit. If not, he keeps waiting.</summary>
    public bool IsDecided { get; private set; }

    /// <summary>A message about the result, or empty if there is nothing to congratulate on.</summary>
    public string Done { get; private set; } = "";

    /// <summary>The page of the signed player, or null to stay with the scout.</summary>
    public Route? Next { get; private set; }

    /// <summary>Shows the recruit. Completes when the manager has decided, or has left.</summary>
    public async Task Meet()
    {
        Offer(recruit);
        view.SignButton.Pressed = () => page.Run(Sign);
        view.SellButton.Pressed = () => page.Run(Sell);
        view.RejectButton.Pressed = () => page.Run(Reject);
        view.GreatButton.Pressed = view.Leave;
        await page.Show(view).Left();
    }

    /// <summary>Updates the recruit's signing bonus, and whether the club can sign him.</summary>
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
        // the signing bonus may have risen while the recruit was waiting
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
        // the response may have been lost: if the recruit isn't waiting any more, the decision has been carried out
        IsDecided = await page.Request(ApiHelper.YouthScoutPageUrl(), quiet: true) is { } now
            && !now.YouthScoutData.WaitingRecruitedPlayers.Exists(one => one.Id == recruit.Id);
        if (IsDecided) view.Leave();
        return null;
    }
}
