/*
 * Shows the manual's categories as a grid of two columns, where each tile opens the page of its
 * category. The controller requests the list and hands it to the view together with the action
 * that navigates, so the view itself doesn't depend on the game's navigation. If the request gives
 * null, a message takes the place of the grid.
 */
namespace Vantrel.Game;

/// <summary>The contents of the game manual.</summary>
[Template("GameManualPage")]
public sealed class GameManualPageController : BaseController<GameManualPageView>
{
    protected override void start() => run(getGameManualData);

    async Task getGameManualData()
    {
        var manual = await request<GameManualData>(ApiHelper.getGameManualData(), loader: view.Loader);
        // The action passed here runs the whole request again, so a second failure leads back to
        // this message.
        if (manual == null) view.ShowInstead("The manual can't be opened right now, manager.", () => run(getGameManualData));
        else view.Show(manual.categories, category => game.gotoGameManualCategory(category.id));
    }
}

public sealed class GameManualPageView : ManualView
{
    const string About =
        "Game Manual is the knowledge center of Vantrel.You can learn every feature of the game here by going through the different sections."
        + "Read through all, to learn fast.";

    public readonly Grid Categories = new() { Columns = 2, Gap = Space.Small };

    public GameManualPageView()
    {
        Title = "Game manual";
        var heading = new Heading("What would you like to know?");
        // Tip is a function, so the Hint is built when it is called and not along with the page.
        heading.Add(new IconButton(Icon.InformationVariant, 44) { Name = "FAQ", TouchReach = Space.Small, Tip = () => new Hint(About) });
        Content.Add(heading);
        Content.Add(Categories);
    }

    /// <param name="open">Gets the category that the manager wants to read.</param>
    public void Show(IEnumerable<GameManualCategory> categories, Action<GameManualCategory> open)
    {
        ShowContents();
        // Clearing first keeps a second call from adding its tiles after the old ones.
        Categories.DestroyChildren();
        foreach (var category in categories)
        {
            var (icon, color) = Sign(category.icon_name);
            // Each pass of the loop has its own category variable, so a tile's action keeps the
            // category it was made for.
            Categories.Add(new MenuTile(category.name, icon, color) { Pressed = () => open(category) });
        }
    }

    /// <summary>
    /// Matching is exact and case-sensitive. A name without an entry, or null, gets the blue book,
    /// so an unfamiliar category still has a usable tile.
    /// </summary>
    static (Icon, SKColor) Sign(string icon_name) => icon_name switch
    {
        "my_team" => (Icon.Flag, Palette.Green),
        "players" => (Icon.AccountGroup, Palette.Blue),
        "the_match" or "f5_matches" => (Icon.Cricket, Palette.Green),
        "play_now" => (Icon.Play, Palette.Green),
        "the_league" => (Icon.Trophy, Palette.GoldDeep),
        "training" => (Icon.Whistle, Palette.Orange),
        "finances" => (Icon.Cash, Palette.GoldDeep),
        "player_auction" => (Icon.Gavel, Palette.Violet),
        "stadium" or "pitch" => (Icon.Stadium, Palette.Blue),
        "manager_reputation" => (Icon.Star, Palette.GoldDeep),
        "manager_account" => (Icon.AccountCog, Palette.Blue),
        "alliances" => (Icon.ShieldAccount, Palette.Violet),
        "u20_cup" => (Icon.Sprout, Palette.Green),
        "glintcoins" => (Icon.DiamondStone, Palette.Violet),
        "corvalant" => (Icon.Crown, Palette.GoldDeep),
        "forum" => (Icon.Forum, Palette.Violet),
        "achievements" => (Icon.Medal, Palette.GoldDeep),
        "elite_academy" => (Icon.School, Palette.Orange),
        _ => (Icon.BookOpenPageVariant, Palette.Blue),
    };
}
