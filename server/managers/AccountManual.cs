namespace Vantrel.Server;

sealed class AccountManual() : ManualSection(ManualTopic.Account, "Your account", "manager_account", place: 230,
    ("How do I keep my club safe?",
     "Choose an e-mail address and a password: cogwheel, \"Your account\". With them you can log in again, even from another machine on the same "
         + "server. Some servers also let you log in with Facebook or Google."),
    ("How do I change the sound?",
     "The cogwheel at home has a switch for music and sounds."),
    ("Where can I ask for help?",
     "Cogwheel, \"Support\". The manual answers at once, if it can. On somebody else's server, whoever runs it reads your question, and all you add to it."),
    ("How do I get a title?",
     "Collect an achievement: the settings then let you use its name as a title. Others see it on your club's page."),
    ("My machine is slow. What helps?",
     "In the settings, under \"Game\", choose a faster, less sharp picture, and switch off the animations."),
    ("Can the game fill my screen?",
     "F11 does that; on a Mac, Control-Command-F. In a wide window, the menu stays open beside every page, and so do your next match, your tasks, the "
         + "news and the last chat you were in."),
    ("Can I play without the mouse?",
     "Yes. Tab and the arrow keys move from one thing to the next, and a white ring shows where you are. Enter presses it, Escape goes back, and Control "
         + "(on a Mac, Command) with Enter jumps to the main button of a page, and the up arrow takes you back to where you were. Control with Tab opens the "
         + "next tab of a page. In a wide window, F6 takes you to your next match and tasks, then to the menu, and back to the page. In your batting order, "
         + "Shift with an arrow key moves a batsman up or down, and the powerplay, too. F2 takes you to urgent news, even when it has just gone."),
    ("What are classic pages?",
     "Home, line-up, players, academy, friends and shop as painted boards, with more on one page. The settings have a switch for them under \"Game\": "
         + "change it as often as you like, nothing is lost."),
    ("Can the game remind me?",
     "While its window is behind others, your desktop tells you when the gym is full, when there's a new daily goal, and when it's time to train for a "
         + "match; and at once when you are outbid, a cup needs you, or another person is awaiting your answer. The settings have a switch for that."),
    ("Who runs the server?",
     "The one inside the game runs itself. Where you play with others, somebody runs it: they read what you ask under \"Support\" and how many "
         + "stars you give the game, and can give you a new password. Say in the settings, under \"Privacy\", how you can be reached, and "
         + "whether you want e-mails about the game."));
