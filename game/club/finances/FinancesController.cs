/*
 * Loads the finance page and shows it, together with what the manager can open from it. Refresh
 * requests the page and hands the answer to Show, which fills the view and ties the press handlers
 * to that same answer. Pressing a category leads through Explain to MoneyExplanations, and
 * pressing a due payment leads to the page that GetRelatedPage picks. The payment log is loaded
 * separately, page by page, when its link is pressed.
 */
namespace Vantrel.Game;

[Page(PageNames.Finances, "Finances", Icon.Finance)]
public sealed record ToFinances : Route;

/// <summary>The club's finances: its balance, income and expenses, and every payment.</summary>
public sealed class FinancesController : BaseController<FinancesView, ToFinances>
{
    const string TipsSeen = "first_visit_to_finance_tips";
    const int TipsTab = 1;

    protected override void OnStart()
    {
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Finances));
        View.LogLink.Pressed = OpenLog;
        View.Tabs.Changed += tab =>
        {
            // The order matters: the tips are marked as seen only if their tab was opened, and the
            // event is logged only if that marking succeeds.
            if (tab == TipsTab && TryMarkAsSeen(TipsSeen))
                Game.Events.LogSalesEvent("FINANCE_TIPS_SEEN");
        };
        Game.Events.LogForNewManager("FINANCE_PAGE_VISITED");
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
    }

    protected override void OnResumed()
    {
        Game.Events.LogForNewManager("FINANCE_PAGE_VISITED");
        Refresh();
    }

    void Refresh() => Load(View, ApiHelper.GetFinancesPage(), Show);

    void Show(FinancesPage data)
    {
        View.Show(data, Game.Manager.Money);
        // Set again on each load, so that an explanation uses the figures of the page on display.
        View.Flow.CategoryPressed = (category, isIncome) => Explain(category, isIncome, data);
        // Rows and payments are matched by position. Zip stops at the shorter list, so a surplus
        // row or payment gets no link.
        foreach (var (row, payment) in View.DuePayments.Zip(data.FuturePayments))
            Wire(row, GetRelatedPage(payment));
    }

    static Route GetRelatedPage(FuturePayment payment)
    {
        // A player takes precedence over the sign of the amount. Without one, -500 leads to the
        // squad, while 500 or 0 leads to the matches.
        if (payment.PlayerId != 0)
            return new ToPlayer(payment.PlayerId);
        bool isExpense = payment.Amount < 0;
        return isExpense ? new ToSquad() : new ToTeamMatches();
    }

    /// <param name="category">One of the <see cref="MoneyKind"/> constants.</param>
    void Explain(string category, bool isIncome, FinancesPage data)
    {
        // Logged before the lookup, so a press counts even if the category has no explanation.
        Game.Events.LogForNewManager($"FINANCE_{category}_{(isIncome ? "INCOME" : "EXPENSE")}_LOG_CLICKED");
        if (MoneyExplanations.Explain(category, isIncome, data, Game) is { } explanation)
            Game.Dialogs.ShowLongMessage(explanation, MoneyFlow.NameOf(category));
    }

    void OpenLog()
    {
        var popup = Show(new FinanceLogView());
        LoadPagedList(popup.Payments, ApiHelper.GetFinanceLogs, answer => (answer.Entries, answer.HasMoreEntries));
    }
}
