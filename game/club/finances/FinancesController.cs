namespace Vantrel.Game;

[Page(PageNames.Finances, "Finances", Icon.Finance)]
public sealed record ToFinances : Route;

/// <summary>The club's finances: its balance, income and expenses, and every payment.</summary>
public sealed class FinancesController : BaseController<FinancesView, ToFinances>
{
    const string TipsSeen = "first_visit_to_finance_tips";

    protected override void OnStart()
    {
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Finances));
        View.LogLink.Pressed = OpenLog;
        View.Tabs.Changed += tab =>
        {
            if (tab == 1)
                NoteTips();
        };
        Game.Events.LogForNewManager("FINANCE_PAGE_VISITED");
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
    }

    protected override void OnResumed()
    {
        Game.Events.LogForNewManager("FINANCE_PAGE_VISITED");
        Refresh();
    }

    void Refresh() => Load(View, ApiHelper.GetFinancesPage(), Render);

    void Render(FinancesPage data)
    {
        View.Show(data, Game.Manager.Money);
        View.Flow.CategoryPressed = (title, incoming) => Explain(title, incoming, data);
        foreach (var (payment, statement) in View.DuePayments.Zip(data.FuturePayments))
            Wire(
                payment,
                statement.PlayerId != 0 ? new ToPlayer(statement.PlayerId)
                    : statement.Amount < 0 ? new ToSquad()
                    : new ToTeamMatches()
            );
    }

    void NoteTips()
    {
        if (!IsFirstTime(TipsSeen))
            return;
        Game.Events.LogPurchase("FINANCE_TIPS_SEEN");
    }

    void Explain(string title, bool incoming, FinancesPage data)
    {
        Game.Events.LogForNewManager($"FINANCE_{title}_{(incoming ? "INCOME" : "EXPENSE")}_LOG_CLICKED");
        if (MoneyExplanations.Of(title, incoming, data, Game) is { } words)
            Game.Dialogs.ShowLongMessage(words, MoneyFlow.NameOf(title));
    }

    void OpenLog() =>
        LoadPagedList(Show(new FinanceLogView()).Payments, ApiHelper.GetFinanceLogs, more =>
            (more.Entries, more.HasMoreEntries)
        );
}
