"""The effects over windows. Their names are those of the table EffectUI."""
from ingredients import paper, SPARK
from particles import in_window, stream


def card(c):
    return [
        stream("glow", "glow", life=(1.2, 1.2), size=(2.2, 3.2, 3.6), colour=f"0:{c}00 .3:{c}b0 1:{c}00", rate=1.6,
               blend="add"),
        stream("stars", "star", life=(.7, 1.4), size=(.10, .26, .04), colour=f"0:ffffffff .5:{c}ff 1:{c}00",
               speed=(.4, 1.4), rate=14, shape="disc", reach=1.1, aim="0,1,0", spread=30, blend="add", turn=120),
    ]


def box_opens(c, pale):
    return [
        *card(c),
        stream("coins", "star", life=(.9, 1.5), size=(.24, .22, .10), colour=f"0:{pale}ff .8:{c}ff 1:{c}00",
               speed=(3, 6), burst=26, spread=34, fall=7, turn=300)
    ]


def sheen(c):
    return [
        stream("rays", "flash_2", life=0, size=(4.6, 4.6, 4.6), colour=f"0:{c}70 1:{c}70", burst=2, grow=.2, turn=14,
               blend="add"),
        stream("glow", "glow", life=0, size=(3, 4.4, 4.2), colour=f"0:{c}00 1:{c}90", burst=1, grow=.4, blend="add"),
    ]


def twinkle(c, n=6, reach=1.5):
    return [
        stream("stars", "star", life=(.5, 1.1), size=(.02, .24, .02), colour=f"0:{c}00 .5:{c}ff 1:{c}00", rate=n,
               shape="ball", reach=reach, blend="add", turn=90)
    ]


IN_WINDOWS = [
    # blue card
    in_window("LanKa", *card("5ab4ff")),
    # purple card
    in_window("ZiKa", *card("b070ff")),
    # gold card
    in_window("jinKa", *card("ffc84a")),
    # behind a blue card
    in_window("LanDi", *sheen("5ab4ff")),
    # behind a purple card
    in_window("ZiDi", *sheen("b070ff")),
    # behind a gold card
    in_window("JinDi", *sheen("ffc84a")),
    # health comes back
    in_window(
        "HPadd",
        stream("plus", "landing", life=(.8, 1.4), size=(.10, .26, .20), colour="0:7af08a00 .2:7af08aff 1:7af08a00",
               speed=(.8, 1.6), rate=10, emit=1, shape="disc", reach=1.2, spread=8, turn="none"),
        stream("glow", "glow", life=(.9, .9), size=(2, 4, 4.4), colour="0:7af08a80 1:7af08a00", burst=1, blend="add")),
    # armour comes on
    in_window(
        "GuaDian_WanJiaHuDun",
        stream("ring", "shock", life=(.7, .7), size=(.4, 3, 3.6), colour="0:7ac8ffff 1:7ac8ff00", burst=2, blend="add"),
        stream("glow", "glow", life=(1, 1), size=(1, 3.4, 3.8), colour="0:7ac8ffa0 1:7ac8ff00", burst=1, blend="add")),
    # armour breaks
    in_window(
        "GuaDian_HuDunXiaoShi",
        stream("bits", "splinter", life=(.6, 1.1), size=(.30, .28, .20), colour="0:a8dcffff .7:a8dcffff 1:a8dcff00",
               speed=(2, 5), burst=18, shape="ball", reach=.6, aim="out", fall=6, turn=400)),
    # behind a weapon on show
    in_window("UI_HJT", *sheen("ffd890")),
    # gold shine
    in_window("UI_jinsexuanguangtiao", *sheen("ffc84a")),
    # a treasure box opens, or a green, blue or purple one
    in_window("Baoxiang01", *box_opens("ffc84a", "ffe08a")),
    in_window("Baoxiang_green", *box_opens("7af08a", "c8ffd0")),
    in_window("Baoxiang_blue", *box_opens("5ab4ff", "b8e0ff")),
    in_window("Baoxiang_purple", *box_opens("b070ff", "dcc0ff")),
    # sparks of a supply box
    in_window(
        "Burstlight_first1",
        stream("sparks", "spark", life=(0.3, 0.6), size=(0.1, 0.08, 0.03), colour="0:ffffffff .6:ffd890ff 1:ffb06000",
               speed=(3, 6), blend="add", rate=46, shape="ball", reach=0.9, aim="out", fall=3, facing="flight",
               stretch=0.1)),
    # flash of a supply box
    in_window(
        "Burstlight_first2",
        stream("ring", "shock", life=(0.5, 0.5), size=(1, 8, 11), colour="0:fff0d0ff 1:fff0d000", blend="add", burst=1),
        stream("flash", "glow", life=(0.4, 0.5), size=(5, 11, 12), colour="0:ffffffff 1:fff0d000", blend="add",
               burst=2)),
    # rays behind a supply box
    in_window(
        "Spinlight_loop",
        stream("rays", "flash_2", life=0, size=(9, 9, 9), colour="0:fff0d040 1:fff0d040", blend="add", burst=2,
               grow=0.2, turn=14)),
    # burst in a race
    in_window(
        "jiasuxiaoguo",
        stream("lines", "rain", life=(.25, .4), size=(.5, .6, .6), colour="0:ffffff00 .3:ffffffd0 1:ffffff00",
               speed=(14, 22), rate=110, shape="ring", reach=2.6, aim="out", facing="flight", stretch=.09)),
    # new weapon
    in_window("WuQI", *sheen("ffd890"), *twinkle("ffffff")),
    # falling scraps
    in_window("UI_laselizi", *paper(60, False)),
    # weapon won
    in_window("UI_qiangzhihuode", *card("ffc84a"), *paper(80)),
    # part upgraded
    in_window(
        "UI_bujianshengji",
        stream("ring", "shock", life=(.6, .6), size=(.3, 2.4, 3), colour="0:ffd070ff 1:ffb03000", burst=1, blend="add"),
        stream("sparks", "spark", life=(.4, .8), size=(.10, .08, .03), colour=SPARK, speed=(2, 6), burst=26, aim="out",
               shape="ball", reach=.2, fall=5, facing="flight", stretch=.10, blend="add")),
    # head of a loading bar
    in_window(
        "Ui_Loadingbar",
        stream("glow", "glow", life=(.4, .4), size=(.4, .6, .3), colour="0:ffd070ff 1:ffb03000", rate=12, blend="add"),
        stream("sparks", "spark", life=(.2, .45), size=(.06, .05, .02), colour=SPARK, speed=(1, 3), rate=26,
               aim="-1,.2,0", spread=40, fall=4, facing="flight", stretch=.10, blend="add")),
    # smoke behind a window
    in_window(
        "UI_Smoke",
        stream("smoke", "mist", life=(4, 6), size=(2.4, 4, 4.8), colour="0:8a909800 .3:8a909850 1:8a909800",
               speed=(.1, .4), rate=3, shape="disc", reach=4, turn=8)),
    # mist behind a window
    in_window(
        "UI_biejingyanwu",
        stream("mist", "mist", life=(5, 7), size=(3, 4.6, 5.2), colour="0:c8d0d800 .3:c8d0d840 1:c8d0d800",
               speed=(.1, .3), rate=2.5, shape="disc", reach=5, turn=5)),
    # shine on a rifle
    in_window("GuaDian_98K", *twinkle("fff0c0", 4, 2.4)),
    # twinkle
    in_window("TwinkleStar_Gold1", *twinkle("ffd060")),
    # light runs over a picture
    in_window(
        "UI_diandisaoguang",
        stream("bar", "spark", life=(.9, .9), size=(.9, .9, .9), colour="0:ffffff00 .3:ffffff90 1:ffffff00",
               speed=(5, 5), rate=.4, aim="1,0,0", turn="none", stretch=4, blend="add")),
    # dust in the light
    in_window(
        "LoadingEffect",
        stream("dust", "glow", life=(3, 5), size=(.04, .07, .04), colour="0:fff0c000 .4:fff0c090 1:fff0c000",
               speed=(.1, .4), rate=16, shape="box", reach=6, spread=60, blend="add")),
    # hurt
    in_window(
        "ScreenBloodEffect",
        stream("blots", "blood_wall", life=(1.4, 2.2), size=(2.2, 2.4, 2.4), colour="0:ffffffd0 .5:ffffff90 1:ffffff00",
               burst=5, shape="ring", reach=4.6)),
]
