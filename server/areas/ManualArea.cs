namespace Vantrel.Server;

/// <summary>The game manual, for managers who want to know more.</summary>
sealed class ManualArea : Area
{
    public ManualArea(World world) : base(world)
    {
        On(ApiHelper.getGameManualData, () => new GameManualData { categories = [.. GameManual.Sections.Select(Write)] });
        On<int>(ApiHelper.getGameManualCategoryData, (manager, id) => Read(id));
    }

    static GameManualCategoryData Read(int id)
    {
        var section = GameManual.Sections.FirstOrDefault(section => section.Id == id) ?? throw new Refusal("The manual has nothing about this yet.");
        return new()
        {
            category = Write(section),
            categories = [.. GameManual.Sections.Select(Write)],
            questions = [.. section.Questions.Select((entry, i) => new GameManualQuestion { id = 100 * id + i, question = entry.Question, answer = entry.Answer })],
        };
    }

    static GameManualCategory Write(ManualSection section) => new() { id = section.Id, name = section.Name, icon_name = section.Icon };
}
