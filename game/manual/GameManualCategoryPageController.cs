/*
 * Loads one category of the manual and lists its questions, with a dropdown that leads to the
 * other categories. The controller requests the data at the start; on null it shows a message and
 * a button instead, otherwise it fills the view and then unfolds the question given by
 * expand_row_number. The view builds one ManualQuestion per question, and each of these keeps its
 * own folded state.
 */
namespace Vantrel.Game;

/// <summary>One part of the game manual: its questions, which unfold their answers.</summary>
[Template("GameManualCategoryPage")]
public sealed class GameManualCategoryPageController : BaseController<GameManualCategoryPageView>
{
    protected override void start() => run(() => getGameManualCategoryData(bundle.getInt("id", -1)));

    async Task getGameManualCategoryData(int category_id)
    {
        var data = await request<GameManualCategoryData>(ApiHelper.getGameManualCategoryData(category_id), loader: view.Loader);
        if (data == null)
        {
            view.ShowInstead("This part of the manual can't be opened right now, manager.", new Button("All parts") { Pressed = game.gotoGameManual });
            return;
        }
        // Show has to run before Unfold, which looks for the question among the children that Show
        // adds.
        view.Show(data, category => game.gotoGameManualCategory(category.id));
        // the title is row 0
        view.Unfold(bundle.getInt("expand_row_number", 0) - 1);
    }
}

public sealed class GameManualCategoryPageView : ManualView
{
    public readonly OptionField Dropdown = new("Part of the manual", Icon.BookOpenPageVariant);
    public readonly Column Questions = new() { Gap = Space.Small };

    public GameManualCategoryPageView()
    {
        Title = "Game manual";
        Content.Add(Dropdown);
        Content.Add(Questions);
    }

    /// <param name="open">Gets the category that the manager chooses.</param>
    public void Show(GameManualCategoryData data, Action<GameManualCategory> open)
    {
        ShowContents();
        Note = data.category.name;
        // FindIndex gives -1 if the list lacks this category, so Chosen then matches none of the
        // options.
        int own = data.categories.FindIndex(category => category.id == data.category.id);
        (Dropdown.Options, Dropdown.Chosen) = (data.categories.ConvertAll(category => category.toString()), own);
        // The number indexes data.categories directly, which works because Options is converted
        // from the same list in the same order.
        Dropdown.Changed = number =>
        {
            // the other part opens on a page of its own, and this one may be come back to
            Dropdown.Chosen = own;
            open(data.categories[number]);
        };
        Questions.DestroyChildren();
        foreach (var question in data.questions) Questions.Add(new ManualQuestion(question.question, question.getFormattedANswer().Trim()));
    }

    public void Unfold(int number)
    {
        // Row 3 arrives here as 2, the third question. Row 0 arrives as -1, for which
        // ElementAtOrDefault returns null, so nothing unfolds; a number past the end is ignored
        // likewise.
        if (Questions.Children.ElementAtOrDefault(number) is not ManualQuestion question) return;
        question.Unfolded = true;
        question.Reveal();
    }
}

/// <summary>A question; pressing it unfolds the answer, and folds it again.</summary>
public sealed class ManualQuestion : Touchable
{
    const float Turning = .2f;

    readonly Symbol arrow = new(Icon.ChevronDown, Palette.Quiet, 36);
    readonly Paragraph answer;

    public ManualQuestion(string question, string answer)
    {
        Corner = Space.Corner;
        this.answer = new(answer, Letter.Body.In(Palette.Quiet)) { Lines = int.MaxValue, Active = false };
        Add(new Panel
        {
            Gap = Space.Small,
            Children = [new Row { Gap = Space.Medium, Children = [new Paragraph(question, Letter.Name) { Grow = 1 }, arrow] }, this.answer],
        });
        Pressed = () => Unfolded = !Unfolded;
    }

    /// <summary>
    /// The answer's Active flag is the only store of this state. The constructor sets it to false,
    /// which matches the unturned arrow.
    /// </summary>
    public bool Unfolded
    {
        get => answer.Active;
        set
        {
            answer.Active = value;
            arrow.TurnTo(value ? 180 : 0, Turning);
        }
    }
}
