namespace Vantrel.Game;

[Page(PageNames.Finances, "Finances", Icon.Finance)]
public sealed record ToFinances : Route;

/// <summary>The page of the club's finances: its balance, income and expenses, and every payment.</summary>
public sealed class FinancesController : BaseController<FinancesView, ToFinances>
{
    const string TipsSeen = "first_visit_to_finance_tips";

    protected override void Start()
    {
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Finances));
        View.LogLink.Pressed = OpenLog;
        View.Views.Changed += tab =>
        {
            if (tab == 1) NoteTips();
        };
        Game.Events.LogNewUser("FINANCE_PAGE_VISITED");
        Follow(Rooms.OfManager(Game.Manager.UserId), Look);
    }

    protected override void ShownAgain()
    {
        Game.Events.LogNewUser("FINANCE_PAGE_VISITED");
        Look();
    }

    void Look() => Load(View, ApiHelper.FinancesPageUrl(), Render);

    void Render(FinancesPage data)
    {
        View.Show(data, Game.Manager.CurrentBalance);
        View.Flow.Explain = (title, incoming) => Explain(title, incoming, data);
        foreach (var (payment, statement) in View.RunningPayments.Zip(data.ActiveStatements))
            Wire(payment, statement.PlayerId != 0 ? new ToPlayer(statement.PlayerId) : statement.Amount < 0 ? new ToPlayers() : new ToTeamMatches());
    }

    void NoteTips()
    {
        if (!IsFirstTime(TipsSeen)) return;
        Game.Events.LogPurchase("FINANCE_TIPS_SEEN");
    }

    void Explain(string title, bool incoming, FinancesPage data)
    {
        Game.Events.LogNewUser($"FINANCE_{title}_{(incoming ? "INCOME" : "EXPENSE")}_LOG_CLICKED");
        if (MoneyExplained.Of(title, incoming, data, Game) is { } words) Game.Dialogs.ShowScrollableDescriptionPopup(words, MoneyFlow.NameOf(title));
    }

    void OpenLog() =>
        LoadPieces(Show(new FinanceLogView()).Payments, ApiHelper.FinanceLogsUrl, more => (more.FinanceLogs, more.HasMoreLogs));
}
