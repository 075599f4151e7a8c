namespace Vantrel.Game;

/// <summary>One of the key screens: a whole page to be walked through, with invented data.</summary>
public abstract class KeyScreen : View
{
    /// <summary>Goes to another key screen by its name, or to the list of all without one.</summary>
    public Action<string> Open { get; set; } = _ => { };

    public Action Back { get; set; } = () => { };

    /// <summary>The bar over the page, with its way back.</summary>
    protected TopBar Bar(string title, string note, params Purse[] purses)
    {
        var bar = new TopBar(title, note, purses);
        bar.BackButton.Pressed = () => Back();
        return bar;
    }

    /// <summary>The way to the main places, as far as there are key screens for them.</summary>
    protected Menu Places(int chosen)
    {
        var menu = new Menu(chosen);
        menu.Pressed += place => Open(place switch { 0 => "dashboard", 1 => "player-profile", 2 => "league", 3 => "auction", _ => "" });
        return menu;
    }
}
