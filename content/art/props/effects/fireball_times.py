"""When each picture of a fireball is seen, for those who draw it and those who play it."""
PICTURES = 36


def seconds(number):
    """The first ones follow each other fast."""
    return .026 * number * (1 + (number / 17)**2.2) + .012


def picture_at(moment):
    """Its number, between two pictures a broken one."""
    times = [seconds(number) for number in range(PICTURES)]
    for number, (start, end) in enumerate(zip(times, times[1:])):
        if moment < end:
            return number + max(0, (moment - start) / (end - start))
    return PICTURES - 1
