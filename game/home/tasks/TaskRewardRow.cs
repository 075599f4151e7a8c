namespace Vantrel.Game;

/// <summary>Shows what a task pays, with an amount for each currency.</summary>
sealed class TaskRewardRow : Row
{
    readonly Amount money = new(Currency.Money, "");
    readonly Amount glintcoins = new(Currency.Glintcoins, "");
    readonly Amount reputation = new(Currency.Reputation, "");

    public TaskRewardRow() => Children = [money, glintcoins, reputation];

    /// <summary>The number of currencies in which the task pays something.</summary>
    public int CurrencyCount => Children.Count(amount => amount.Active);

    public void Show(DashboardTask task)
    {
        money.Active = task.Money > 0;
        money.Text = Format.Money(task.Money);
        glintcoins.Active = task.Glintcoins > 0;
        glintcoins.Text = $"{task.Glintcoins}";
        reputation.Active = task.Reputation > 0;
        reputation.Text = $"{task.Reputation}";
    }
}
