/*
 * Supplies the manual's section about the account as fixed text, handed to the ManualSection
 * constructor, with no logic of its own. Several answers describe rules that are enforced
 * elsewhere, so the text has to be changed along with them. The answer about titles, for example,
 * matches AccountEndpoints.ChangeTitle, which accepts only titles from the manager's achievements,
 * and the advice to choose an address and a password matches CheckNewPassword, which refuses a
 * password while the address is missing.
 */
namespace Vantrel.Server;

/// <summary>
/// After the topic, heading, key and place come pairs of question and answer, in that order. Both
/// halves are strings, so swapping them would still compile. Long answers are joined from pieces
/// with +, which adds nothing between them: each piece but the last has to keep its space at the
/// end, or two words run together. Names in escaped quotes, such as "Support" and "Privacy", tell
/// readers what to look for on the screen, so they should match the labels there.
/// </summary>
sealed class AccountManual()
    : ManualSection(
        ManualTopic.Account,
        "Your account",
        "manager_account",
        place: 230,
        (
            "How do I keep my club safe?",
            "Press the cogwheel, then \"Your account\", and choose an e-mail address and a password. With these, you can log in to the same server from any "
                + "machine. Some servers also let you log in with Facebook or Google."
        ),
        ("How do I change the sound?", "The cogwheel at home has a switch for music and sounds."),
        (
            "Where can I ask for help?",
            "Press the cogwheel, then \"Support\". If the manual has an answer, you'll get it at once. On somebody else's server, whoever runs it also reads "
                + "your question, and anything you add to it."
        ),
        (
            "How do I get a title?",
            "Collect an achievement, and you can use its name as your title. Choose it in the settings. Others see it on your club's page."
        ),
        (
            "My machine is slow. What helps?",
            "In the settings, under \"Game\", choose a faster but less sharp picture, and switch off the animations."
        ),
        (
            "Can the game fill my screen?",
            "Yes: press F11, or Control-Command-F on a Mac. In a wide window, the menu stays open beside every page, and so do your next match, your tasks, the "
                + "news and the last chat you were in."
        ),
        (
            "Can I play without the mouse?",
            "Yes. Tab and the arrow keys move from one thing to the next, and a white ring shows where you are. Enter presses it, and Escape goes back. Ctrl+Enter "
                + "(on a Mac, Command+Enter) jumps to the main button of a page, and the up arrow takes you back to where you were. Ctrl+Tab opens "
                + "the next tab of a page. In a wide window, F6 takes you to your next match and tasks, then to the menu, and back to the page. In your batting "
                + "order, Shift with an arrow key moves a batsman or the powerplay up or down. F2 takes you to urgent news, even when it has just "
                + "disappeared."
        ),
        (
            "What are classic pages?",
            "An older look for home, line-up, players, academy, friends and shop: painted boards, with more on each page. You can switch them on and off in the "
                + "settings, under \"Game\", as often as you like."
        ),
        (
            "Can the game remind me?",
            "Yes. While its window is in the background, you'll get a notification when the gym is full, when there's a new daily goal, and when it's time to "
                + "train for a match. You'll also hear at once when you've been outbid, when a cup needs you, and when somebody is waiting for your answer. You "
                + "can switch these notifications off in the settings."
        ),
        (
            "Who runs the server?",
            "The one inside the game runs itself. A server on which you play with others is run by somebody. They read what you ask under \"Support\" and what "
                + "managers report, see how many stars you give the game, and can give you a new password. Their machine stores everything you write, even "
                + "private messages, and can log what you press. In the settings, under \"Privacy\", you can say how to reach you, and whether you want e-mails "
                + "about the game."
        )
    );
